/*
 * Checks which names, pictures and support messages are refused and how the two star rankings
 * place the player, by posting to the endpoints and reading the answers.
 */
namespace Gemtide.Server.Tests;

public sealed class ProfileTests : ServerFixture
{
    [Fact]
    public async Task Bad_names_pictures_and_messages_are_refused()
    {
        // " abc " has five characters but three once trimmed, and "seventeen letters" has exactly
        // 17, so these two press on the length limits from either side.
        foreach (var fname in new[] { null, "    ", " abc ", "seventeen letters", "<b>bold", "two\nlines", "Zoë Zoë", "海の船長さん" })
            Assert.Equal("1", Pick(await AssertRefused("player/rename", new { fname }), "code"));
        foreach (var avatar in new[] { -1, 0, 13 })
            await AssertRefused("player/change_avatar", new { avatar });
        foreach (var (email, msg) in new[] { (" ", "Hello"), ("a@b", "     "), ("a@b", new string('x', 5000)) })
            await AssertRefused("social/send_message_support", new { email, msg });
    }

    [Fact]
    public async Task Both_rankings_hold_the_player_once_at_the_place_of_their_stars()
    {
        Server.ChangePlayer(player => player.Stars = 40);
        await Post("player/rename", new { fname = " Coralie 7 " });
        await Post("player/change_avatar", new { avatar = 12 });

        var answer = await Post("player/get_star_ranking");

        foreach (var rows in new[] { answer["globalStarsRanking"]!.AsArray(), answer["countryStarsRanking"]!.AsArray() })
        {
            var own = Assert.Single(rows, row => (bool)row!["isCurrentPlayer"]!);
            // Rank counts from 1 and rows from 0: with 6 players above 40 stars the player has
            // rank 7 and stands at rows[6], before others who also have 40.
            var ahead = rows.Count(row => (int)row!["points"]! > 40);
            Assert.Equal($"\"Coralie 7\" 12 40 {ahead + 1}", Pick(own, "name", "avatar", "points", "rank"));
            Assert.Same(own, rows[ahead]);
        }
    }
}
