/*
 * Copies the game's content into a scratch folder, replaces one piece of text in one file and
 * expects Packer to report exactly that place. PackWith does the copying, the change and the
 * packing, and works out the line where the change was made. The test then compares this line with
 * the one problem that is left. Since the real files are used, a case depends on their present
 * wording.
 */
namespace Gemtide.Pack.Tests;

/// <summary>Packs the game's own files after putting a single typing mistake into them.</summary>
public class SlipTests
{
    /// <summary>
    /// A constant, because the arguments of an attribute have to be constants.
    /// </summary>
    const string Level3 = "data/LevelScriptOrdered/level_isles3.zs";

    /// <summary>
    /// The second text has to occur in the file, and its first occurrence is replaced by the third.
    /// Not all cases are misspellings. Some put in a name that exists elsewhere, such as MalletPack
    /// for KegPack, to get a duplicate, and one removes a setting by replacing it with nothing. The
    /// shortened row of the level loses one of its seven cells, hence the hint "this row has 6
    /// cells".
    /// </summary>
    [Theory]
    [InlineData("data/Languages/list.zs", "English", "Englsh", "there is: English")]
    [InlineData("data/Languages/English.zs", "Store/MalletPack/title", "Store/MaletPack/title", "nearest: Store/MalletPack/title")]
    [InlineData("data/Languages/English.zs", "Store/KegPack/title", "Store/MalletPack/title", "before this one")]
    [InlineData("data/Data/Store.zs", "\"ID\":\"KegPack\"", "\"ID\":\"MalletPack\"", "before this one")]
    [InlineData("data/Data/Store.zs", "\"itemID\":\"Mallet\"", "\"itemID\":\"Malet\"", "there is: Mallet")]
    [InlineData("data/Data/Store.zs", "\"iapID\":\"ShellChest\"", "\"iapID\":\"ShelChest\"", "there is: ShellChest")]
    [InlineData("data/Data/Sounds.zs", "\"type\":\"Zentro.Music\"", "\"tpe\":\"Zentro.Music\"", "needs its \"type\"")]
    [InlineData(Level3, "\"id\":\"isles3\"", "\"id\":\"isles33\"", "level_isles33.zs")]
    [InlineData(Level3, "\"order\":\"3\"", "\"order\":\"2\"", "Jelly Bay")]
    [InlineData(Level3, "\"bonus\":\"RocketBonus\"", "\"bonus\":\"RoketBonus\"", "there is: RocketBonus")]
    [InlineData(Level3, "\"type\":\"ContentInfo\", \"ID\":\"Moves\"", "\"ID\":\"Moves\"", "its \"type\" or its \"ID\" is missing")]
    [InlineData(Level3, "\"id\":\"Pearl\"", "\"id\":\"Perl\"", "nearest: Pearl")]
    [InlineData(Level3, ".   .   P   .   .", ".   .   P   .", "this row has 6 cells")]
    [InlineData("data/LevelScriptOrdered/level_isles7.zs", "\"ID\":\"Sides\", \"state\"", "\"ID\":\"Side\", \"state\"", "there is: Sides")]
    [InlineData(Level3, "\"world\":\"Pearl Isles\"", "\"world\":\"Pearl Isle\"", "there is: Pearl Isles")]
    [InlineData(Level3, ", \"local\":\"1\"", "", "without the server")]
    [InlineData("data/Data/LevelMaps.zs", "\"Pearl Isles\"", "\"Pearl Isle\"", "there is: Pearl Isles")]
    [InlineData("rules/board.json", "\"id\": \"BombMix\",", "\"id\": \"BombMix\"", "'\"' is invalid after a value")]
    [InlineData("rules/board.json", "\"recipes\"", "\"recipe\"", "there is: recipes")]
    [InlineData("rules/board.json", "\"colors\": 5", "\"colors\": 6", "3, 4 or 5")]
    [InlineData("rules/board.json", "\"LineVertical\"", "\"LineHorizontal\"", "is \"LineHorizontal\" already")]
    [InlineData("rules/board.json", "\"DiscoBall\"", "\"Claw\"", "Chip.IsSpecial needs Claw")]
    [InlineData("rules/board.json", "\"SingleLine\"", "\"SingleLin\"", "there is: SingleLine")]
    [InlineData("rules/board.json", "\"bomb\": \"Rainbow\"", "\"bomb\": \"Jumper\"", "no special \"Jumper\"")]
    [InlineData("data/Data/LevelContent.zs", "\"first\":\"Jumper\"", "\"first\":\"Jumpr\"", "nearest: Jumper")]
    [InlineData("data/Data/LevelContent.zs", "\"$hit\":\"BombMix\"", "\"$hit\":\"BmbMix\"", "no hit for \"BmbMix\"")]
    [InlineData("server/catalogue.json", "\"gemtide.popsicle\": 0.99", "\"gemtide.popsicle\": \"0.99\"", "a number belongs here")]
    [InlineData("server/dig.json", "\"hours\": 72", "\"hours\": 0", "hours: must be above 0")]
    [InlineData("server/dig.json", "\"finds\"", "\"fnds\"", "there is: finds")]
    [InlineData("server/dig.json", "\"ExtraMoves\"", "\"ExtraMove\"", "ExtraMoves")]
    [InlineData("server/coupons.json", "\"ExtraMoves\", \"amount\": 25", "\"ExtraMoves\"", "this needs 'amount'")]
    [InlineData("server/store.json", "\"gemtide.beachcomber\"", "\"gemtide.beachcombr\"", "nearest: gemtide.beachcomber")]
    [InlineData("server/catalogue.json", "\"products\": {", "\"products\": { \"gemtide.bottle\": 1,", "nothing offers gemtide.bottle")]
    [InlineData("server/store.json", "\"id\": 2,", "\"id\": 1,", "CoinStore_BundlePacks[0].id")]
    [InlineData("server/party.json", "\"HeaderByCouponSource\"", "\"HeaderBySource\"", "there is: HeaderByCouponSource")]
    public void A_typo_in_the_games_files_is_refused_in_its_line(string file, string right, string wrong, string hint) => Isolated.Run(() =>
    {
        using var folder = new ScratchFolder();
        var (problems, place) = PackWith(folder.Path, file, right, wrong);

        var problem = Assert.Single(problems);
        Assert.Equal(place, problem.Place);
        Assert.Contains(hint, problem.Message);
    });

    /// <summary>
    /// Needs a folder without content, since File.Copy fails if a file exists already. The returned
    /// place comes from the position of the replaced text and not from Packer, so the two can be
    /// compared.
    /// </summary>
    static (List<Problem> Problems, Place Change) PackWith(string folder, string file, string right, string wrong)
    {
        // The content lies beside the test's assembly. It is only read there, and the change goes
        // into the copy.
        var own = Path.Combine(Path.GetDirectoryName(typeof(SlipTests).Assembly.Location)!, "content");
        foreach (var path in Packer.FilesIn(own))
        {
            var copy = Path.Combine(folder, "content", Path.GetRelativePath(own, path));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(path, copy);
        }
        var changed = Path.Combine(folder, "content", file);
        var text = File.ReadAllText(changed);
        // If the text is no longer in the file, this is -1 and the slice below throws. An outdated
        // case therefore fails instead of packing unchanged files.
        var at = text.IndexOf(right);
        File.WriteAllText(changed, text[..at] + wrong + text[(at + right.Length)..]);

        // The drawings weren't copied, so missing pictures don't count as mistakes.
        var problems = new Packer(Path.Combine(folder, "content"), Path.Combine(folder, "out"), Path.Combine(folder, "cache")).Run();
        // Goes by the words of the message, so it has to be changed together with them. Otherwise
        // the missing pictures would be counted, and no case would end up with a single problem.
        problems.RemoveAll(problem => problem.Message.Contains("there is no picture"));
        return (problems, new Place(changed, text[..at].Count(sign => sign == '\n') + 1));
    }
}
