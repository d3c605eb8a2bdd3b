/*
 * Defines the entries that a server's popup list can hold and turns their JSON into enum values.
 * An unreadable entry becomes Undefined, which the flow's constructor filters out, so the rest of
 * the list still runs.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Converters;
using Vexo.App;

namespace Vexo.UI;

public sealed partial class PopupsFlowCommand
{
    [JsonConverter(typeof(PopupTypeEnumConverter))]
    public enum PopupType
    {
        /// <summary>
        /// Comes first and so has the value 0, which makes it the enum's default too.
        /// </summary>
        Undefined,
        NewsFeed,
        TreatStreak,
        UpdatePopup,
        EndlessSale,
        InviteFriend,
        FriendsAndPerks,
        ConnectToFacebook,
        ChaseTournamentSummary,
        PartyTime,
        DigMiniGame,
        Sales,
        OutOfCoins,
        OutOfMoves,
        BuildFrenzo,
        WinFrenzo,
        CoinFrenzo,
        RainbowWheel,
    }

    /// <summary>Popup types that this version doesn't know become Undefined. An exception would make the whole login fail.</summary>
    public sealed class PopupTypeEnumConverter : StringEnumConverter
    {
        public PopupType DefaultValue => PopupType.Undefined;

        public override object? ReadJson(JsonReader reader, Type objectType, object? existingValue, JsonSerializer serializer)
        {
            try
            {
                return base.ReadJson(reader, objectType, existingValue, serializer);
            }
            catch (JsonSerializationException)
            {
                VexoLog.LogError($"PopupTypeEnumConverter: Can't convert popup of -> {reader.Value} to type of PopupType!");
                // If the bad value is an object or array, this moves past its contents, so reading
                // resumes at the list's next entry.
                reader.Skip();
                return DefaultValue;
            }
        }
    }
}
