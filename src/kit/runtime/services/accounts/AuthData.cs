/*
 * Holds the tokens, player ID and name of one sign-in as a module of the saved game data.
 * Serialize and Deserialize must keep using the same key for each field.
 */
namespace Zentro.Services;

/// <summary>The account data that is saved after a sign-in with <see cref="PlayfabIntegration"/>.</summary>
public sealed class AuthData : GameData.Module
{
    public string token = "";
    public string ticket = "";
    public string playfabID = "";
    /// <summary>
    /// Starts as the moment the module is created, so a new module never claims a token that is
    /// valid into the future.
    /// </summary>
    public DateTime tokenExpires = Clock.UtcNow;
    public string username = "Player";

    public override void Serialize(Writer writer)
    {
        writer.Write("token", token);
        writer.Write("ticket", ticket);
        writer.Write("playfabID", playfabID);
        writer.Write("tokenExpires", tokenExpires);
        writer.Write("username", username);
    }

    public override void Deserialize(Reader reader)
    {
        reader.Read("token", ref token);
        reader.Read("ticket", ref ticket);
        reader.Read("playfabID", ref playfabID);
        reader.Read("tokenExpires", ref tokenExpires);
        reader.Read("username", ref username);
    }
}
