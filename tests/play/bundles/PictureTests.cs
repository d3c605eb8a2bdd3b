/*
 * Checks that pictures reach the screen from each of their sources: avatars from downloaded
 * bundles, pictures from web addresses, and the icons of prizes and chests. The tests call the
 * game's services and commands directly and compare the sprites they hand back, by identity, name
 * or size. Where a picture arrives late, the test first checks the immediate answer and then steps
 * the game until the callback has run. All of them use the shipped content and not the small set
 * from Served.
 */
using System.Net;
using Vexo.Assets;
using Vexo.Services;
using static Vexo.Services.PrizeMessageService;

namespace Gemtide.Play.Tests;

public class PictureTests
{
    [Fact]
    public void A_default_avatar_is_shown_until_the_real_one_arrives_and_only_the_players_own_stays_loaded() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Launch();
        game.Expect("No profile image");
        // Changes the login answer so that the player has an avatar that must be downloaded, which
        // gives the test a sprite of the player's own to compare.
        game.Network.Next("finish_login", Faults.Replaced(("\"avatar\":0", "\"avatar\":2")));
        game.UntilLoaded();
        var other = new Feature.Location.PlayerData { guid = 77, avatar = 12 };
        Sprite? arrived = null;

        Assert.Same(IconsManager.GetDefaultAvatar(), ProfileSpritesService.GetProfileSprite(other, sprite => arrived = sprite)!.Result);
        // Waits for all downloads and not just for the other player's avatar, since the player's
        // own is read without a callback below.
        game.Until(() => arrived && !Served.Manager.IsDownloading());
        // A loaded avatar is returned at once, and the callback must then stay silent.
        Assert.Same(arrived, ProfileSpritesService.GetProfileSprite(other, _ => Assert.Fail("It was cached."))!.Result);
        var own = ProfileSpritesService.GetProfileSprite(GameManager.GetPlayerData())!.Result!;
        Assert.Equal(("avatar-12", "avatar-02"), (arrived!.Name, own.Name));
        Assert.Empty(game.Errors);

        ProfileSpritesService.UnloadAssets();
        Assert.Equal((true, false), (arrived.IsDestroyed, own.IsDestroyed));
        // The bundle is on the device by now, so the new request yields the real avatar
        // immediately, without the default in between.
        Assert.True(ProfileSpritesService.GetProfileSprite(other)!.Result is { Name: "avatar-12", IsDestroyed: false });
    });

    [Fact]
    public void Pictures_from_the_web_keep_their_order_with_gaps_for_those_that_fail() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.Expect("gone.png", "text.png", "Missing _spriteURL");
        // The screen's size becomes the size of the screenshot, which serves as the picture to
        // download and can be recognised by it.
        game.Resize(90, 160);
        var png = File.ReadAllBytes(game.Picture("served-picture"));
        // Half a second late, so the pictures around it are settled first and a list in order of
        // arrival would come out wrong.
        game.Network.Next("slow.png", async (_, timeOut) =>
        {
            await Until.Passed(500, timeOut);
            return new HttpResponseMessage(HttpStatusCode.OK) { Content = new ByteArrayContent(png) };
        });
        game.Network.Next("text.png", Faults.Answer("no picture"));
        Sprite?[]? sprites = null;

        new GetMultipleSpritesViaURLCommand(
            [$"{game.Server.Address}gone.png", $"{game.Server.Address}slow.png", "", $"{game.Server.Address}text.png"])
            .WithCompleteCallback(all => sprites = [.. all]).Execute();
        game.Until(() => sprites != null);

        // Each result keeps the position of its address: not found, loaded, empty address, and an
        // answer that is no picture.
        Assert.Equal([null, new Vector2(90, 160), null, null], sprites!.Select(sprite => sprite?.Size));
    });

    [Fact]
    public void Every_prize_and_every_chest_has_its_own_picture() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        // Leaves out the first value of the enum.
        var rarities = Enum.GetValues<CardDeckType>()[1..];
        Message[] prizes =
        [
            .. Enum.GetValues<AvailablePrizes>()
                .Except([AvailablePrizes.NONE, AvailablePrizes.Attack, AvailablePrizes.Steal, AvailablePrizes.CardDeck])
                .Select(type => new Message { giftType = type }),
            new() { giftType = AvailablePrizes.RainbowWheel, isUpgrade = true },
            .. rarities.Select(rarity => new Message { giftType = AvailablePrizes.CardDeck, envelopeId = rarity }),
        ];
        Sprite?[] icons =
        [
            .. prizes.Select(IconsManager.GetAvailablePrizeSprite), .. rarities.Select(IconsManager.GetChestSprite),
            IconsManager.GetDefaultAvatar(), IconsManager.GetBotAvatar(),
        ];
        // ToDictionary throws on two parts of the same name and the lookups below throw on an
        // absent one, so each chest must have every part that is drawn.
        var chests = rarities.Select(rarity => IconsManager.GetChestSpriteArray(rarity).ToDictionary(part => part.Name)).ToList();
        List<Sprite?[]> cells =
        [
            .. chests.Select(parts => new[] { parts["Chest_Body"], parts["Lid_Closed"], parts["HandleShadow"], parts["Chest_Handle"] }),
            .. chests.Select(parts => new[] { parts["Lid_Open"], parts["Chest_Body"] }),
            .. icons.Select(icon => new[] { icon }),
        ];

        // Lays all icons out in five columns for one screenshot. The layers of a cell are separate
        // images on one object, so chest parts lie over each other as in the game.
        var sheet = Resources.Load<SceneObject>("shared/dim")!.Instantiate(game.Find("system").Transform);
        sheet.Get<Image>()!.Color = Color.Parse("#3a36a4");
        (sheet.Add<GridLayout>().CellSize, sheet.Get<GridLayout>()!.Columns) = (new Vector2(210), 5);
        foreach (var layers in cells)
        {
            var cell = new SceneObject("cell", sheet.Transform);
            foreach (var layer in layers)
                cell.Add<Image>().Sprite = layer;
        }
        game.Step();
        game.Picture("icons");

        // Compares the sprites themselves, so two prizes or chests that share one fail here.
        Assert.Distinct(icons);
        Assert.Empty(game.Errors);
    });
}
