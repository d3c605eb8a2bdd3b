namespace Gemtide.Server;

/// <summary>A client that hears nothing sends its request again. The copies get the first answer, also after a restart.</summary>
sealed class AnswerStore(Database database)
{
    const int KeptPerPlayer = 200;

    public string Once(long player, string path, Fields request, Func<string> run)
    {
        // Only the send time tells a copy from the same command given anew.
        if (request["tse"].Long is null or 0)
            return run();

        var key = Wire.Hash($"{path} {request}");
        if (database.Scalar("SELECT answer FROM answers WHERE player = ?1 AND request = ?2", player, key) is string known)
            return known;

        var answer = run();
        database.Execute("INSERT INTO answers (player, request, answer) VALUES (?1, ?2, ?3)", player, key, answer);
        database.Execute(
            "DELETE FROM answers WHERE id IN (SELECT id FROM answers WHERE player = ?1 ORDER BY id DESC LIMIT -1 OFFSET ?2)",
            player,
            KeptPerPlayer);
        return answer;
    }
}
