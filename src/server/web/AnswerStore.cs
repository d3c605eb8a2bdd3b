namespace Gemtide.Server;

/// <summary>
/// Stores the answers to commands. A client that gets no answer repeats its request, and is sent the stored answer, even after a restart.
/// </summary>
sealed class AnswerStore(Database database)
{
    // The stored answers are limited by number, not by age: a client may repeat its request after the computer has slept or its clock was
    // changed.
    const int KeptPerPlayer = 300;
    const int SweepEvery = 50;

    int _stored;

    public string Once(long player, string path, Fields request, DateTime now, Func<string> run)
    {
        // Only the send time ("tse") tells a repeated request from a new one. Without it, every request is run.
        if (request["tse"].Long is not ({ } sent and not 0))
            return run();

        var key = Wire.Hash($"{path} {request}");
        var known = database.Scalar("SELECT answer FROM replies WHERE player = ?1 AND sent = ?2 AND request = ?3", player, sent, key);
        if (known is string first)
            return first;

        var answer = run();
        database.Execute(
            "INSERT INTO replies (player, sent, request, time, answer) VALUES (?1, ?2, ?3, ?4, ?5)", player, sent, key, now.Ticks, answer);
        if (_stored++ % SweepEvery == 0)
            Sweep(player);
        return answer;
    }

    void Sweep(long player) => database.Execute(
        "DELETE FROM replies WHERE id IN (SELECT id FROM replies WHERE player = ?1 ORDER BY id DESC LIMIT -1 OFFSET ?2)",
        player, KeptPerPlayer);
}
