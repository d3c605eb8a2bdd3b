/*
 * Handles two commands that change a player's name and avatar; each checks the request before it
 * writes to the player.
 */
using System.Text.Json.Nodes;

namespace Gemtide.Server;

sealed class Profiles(int avatars) : IFeature
{
    public void Map(FeatureMap map)
    {
        map.Command("player/rename", Rename);
        map.Command("player/change_avatar", ChangeAvatar);
    }

    /// <summary>Returns the trimmed name, or null if its length or one of its characters isn't allowed.</summary>
    public static string? Clean(string? typed) =>
        typed?.Trim() is { Length: >= 4 and <= 16 } name && name.All(sign => char.IsAsciiLetterOrDigit(sign) || sign == ' ') ? name : null;

    static JsonObject Rename(Call call)
    {
        // A missing name is null here and is refused like a bad one. Blanks at the ends don't
        // count: " Ann " has three characters left, too few.
        var name = Clean(call.Request["fname"].Text);
        call.Require(name is not null, "A name has 4 to 16 letters, digits or blanks.", RefusalCode.InvalidName);
        call.Player.Name = name;
        return Wire.Success();
    }

    JsonObject ChangeAvatar(Call call)
    {
        var avatar = call.Index("avatar", avatars + 1);
        // Avatar 0 is the picture of the linked account, so it needs a FacebookId.
        call.Require(avatar > 0 || call.Player.FacebookId is not null, "There is no account to take the picture from.");
        call.Player.Avatar = avatar;
        return Wire.Success();
    }
}
