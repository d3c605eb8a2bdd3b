/*
 * Holds the texts of one sign-in as a module of the saved game data. Each field starts as null and
 * is written and read under the same key, so a key changed in one method but not the other loses
 * that value on loading.
 */
namespace Zentro.Services;

/// <summary>The account data that is saved after a sign-in.</summary>
public sealed class AuthApple : GameData.Module
{
    public string? code;
    public string? token;
    public string? nickname;
    public string? email;
    public string? userID;

    public override void Serialize(Writer writer)
    {
        writer.Write("code", code);
        writer.Write("token", token);
        writer.Write("nickname", nickname);
        writer.Write("email", email);
        writer.Write("userID", userID);
    }

    public override void Deserialize(Reader reader)
    {
        reader.Read("code", ref code);
        reader.Read("token", ref token);
        reader.Read("nickname", ref nickname);
        reader.Read("email", ref email);
        reader.Read("userID", ref userID);
    }
}
