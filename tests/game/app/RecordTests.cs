/*
 * Checks how tolerant the JSON reader is with the records that the server sends. Odd or unknown
 * values inside a record fall back to defaults, so that one of them doesn't cost the whole record.
 * A text that isn't one complete object is refused with an exception.
 */
using Vexo.App;
using Vexo.Play;
using Vexo.UI;

namespace Gemtide.Game.Tests.App;

public class RecordTests
{
    [Fact]
    public void A_user_record_is_read_as_the_server_spells_it()
    {
        // The host receives the errors that this test logs. Without it, another test that runs meanwhile might receive them.
        using var host = new TestHost();
        var user = Json.Read<UserData>("""
            {
              "socket_guid": "lower", "MAXMOVES": 50, "maxShields": null, "$type": "System.IO.FileInfo", "unknown": [{}],
              "create_date": "2024-05-01T10:15:30Z", "tumboNextDate": "2024-05-01T12:00:00+02:00",
              "availableFeatures": [{ "feature": "Dig" }, { "feature": 17 }],
              "popupsFlowSettings": { "loginPopups": ["FromTheFuture", { "odd": 1 }, "OutOfMoves"], "outOfCoinsPopups": null }
            }
            """);

        // MAXMOVES finds maxMoves despite its case, but socket_guid and Socket_Guid are two
        // members, so the exact spelling has to win. The create date stays the text that was sent.
        Assert.Equal(("lower", 50, "2024-05-01T10:15:30Z"), (user.socket_guid, user.maxMoves, user.create_date));
        Assert.True(Guid.TryParse(user.Socket_Guid, out _));
        // Noon at an offset of two hours is 10:00 in UTC.
        Assert.Equal("2024-05-01T10:00:00.0000000Z", user.tumboNextDate?.ToString("o"));
        // A feature may come as a name or as a number; 17 is read as CoinStore.
        Assert.Equal([FeatureType.Dig, FeatureType.CoinStore], user.availableFeatures.Select(entry => entry.feature));
        // An unknown name and an object both become the default and keep their places in the list.
        // A list sent as null is read as an empty one.
        Assert.Equal([default, default, PopupsFlowCommand.PopupType.OutOfMoves], user.popupsFlowSettings!.loginPopups);
        Assert.Empty(user.popupsFlowSettings.outOfCoinsPopups);
    }

    [Fact]
    public void Board_features_are_read_by_their_names_and_an_empty_text_means_none()
    {
        var board = Json.Read<MatchData.BoardData>("""
            { "steps": [{ "gameFeaturesData": [{ "gameFeature": "Match4", "reward": "" }, { "reward": "attack", "relatedSymbol": 3 }] }],
              "enabledSlotsByStage": [{ "row": 2, "col": 5 }] }
            """);

        // The first entry has an empty reward and no symbol, the second no feature; these read as
        // NONE. The symbol number 3 is read as Red.
        Assert.Equal(
            ["Match4 NONE NONE", "NONE attack Red"],
            board.steps[0].gameFeaturesData.Select(data => $"{data.gameFeature} {data.reward} {data.relatedSymbol}"));
        Assert.Equal((2, 5), (board.enabledSlotsByStage![0].row, board.enabledSlotsByStage[0].col));
    }

    /// <summary>
    /// The fourth text lacks its last brace, and the fifth has a second object after a complete
    /// one. ThrowsAny also accepts the exceptions derived from JsonException.
    /// </summary>
    [Theory]
    [InlineData("null")]
    [InlineData("[]")]
    [InlineData("\"text\"")]
    [InlineData("""{"user":{"guid":1}""")]
    [InlineData("{}{}")]
    [InlineData("<html>")]
    public void Only_a_single_complete_JSON_object_is_accepted(string text) =>
        Assert.ThrowsAny<Newtonsoft.Json.JsonException>(() => Json.Read<LoginCompletedData>(text));
}
