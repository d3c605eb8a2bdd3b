-- A database as version 1.0.0 left it.
BEGIN TRANSACTION;
CREATE TABLE answers (id INTEGER PRIMARY KEY, player INTEGER NOT NULL, request TEXT NOT NULL, answer TEXT NOT NULL);
INSERT INTO "answers" VALUES(1,1001,'AA529BE40B14BA45220043CC19C6E2C16014E4788A880D23AEB2B9D06B699C39','{"isSuccess":true,"messages":[{"id":1,"giftType":-1,"amount":1,"amountAfter":1,"shieldsUpdateCount":2,"isSuccess":true,"couponSource":"matchThreeTableTop","moveOptions":[1,2,3,5],"numberOfAvailableBuildingToBuild":0}]}');
CREATE TABLE events (
    id INTEGER PRIMARY KEY, time TEXT NOT NULL, player INTEGER, name TEXT, st1 TEXT, st2 TEXT, st3 TEXT, value INTEGER);
CREATE TABLE log (
    id INTEGER PRIMARY KEY, time TEXT NOT NULL, player INTEGER, level INTEGER NOT NULL, message TEXT NOT NULL, trace TEXT NOT NULL);
CREATE TABLE players (id INTEGER PRIMARY KEY, secret_hash TEXT NOT NULL UNIQUE, state TEXT NOT NULL);
INSERT INTO "players" VALUES(1001,'5100424668EABD154594686F6B16776116FE14DC67D78B9D39D12724F25B75F8','{"name":"Guest","created":"2026-12-26T16:13:30.0263064Z","logins":1,"isDev":false,"level":1,"coins":{"total":28750,"updateCount":4},"moves":{"total":73,"updateCount":5},"shields":{"total":1,"updateCount":2},"maxMoves":50,"maxShields":3,"stars":0,"attacks":0,"steals":0,"nextRefill":null,"board":[[2,4,5,4,3,1,2],[5,2,2,4,5,10,1],[1,5,1,5,3,1,2],[3,3,1,3,1,2,2],[3,2,2,4,4,5,3],[5,4,5,4,1,4,5],[3,2,3,2,4,2,1],[1,4,3,3,2,4,1],[4,2,1,3,5,1,5]],"hasMovedSinceLogin":true,"claws":[2],"clawPaid":[{"id":1,"gift":-1,"amount":1,"amountAfter":1,"updateCount":2,"bets":[1,2,3,5],"couponSource":"matchThreeTableTop"}],"lastMessageId":1,"outbox":[{"id":1,"gift":-1,"amount":1,"amountAfter":1,"updateCount":2,"bets":[1,2,3,5],"couponSource":"matchThreeTableTop"}]}');
CREATE INDEX answers_by_player ON answers (player, id, request);
COMMIT;
