/*
 * Tests that saved player data survives a killed process, damaged content, an unknown module and a
 * failed write. Purse is the module whose coins mark which state was read. Loaded and Store go
 * through GameData, whereas OnDisk decrypts the file itself, so a test can tell what is written
 * from what is in memory. Tests that depend on delayed writing start GlobalCoroutine with the host
 * and then step frames.
 */
using Zentro;

namespace Gemtide.Game.Tests.Kit;

public sealed class SaveFileTests : IDisposable
{
    readonly ScratchFolder _scratch = new();

    public void Dispose() => _scratch.Dispose();

    [Fact]
    public void A_process_killed_while_it_writes_loses_no_finished_write()
    {
        const int lanes = 8;
        const int killsEach = 25;

        Task.WaitAll(Enumerable.Range(0, lanes).Select(lane => Task.Factory.StartNew(() =>
        {
            var home = Path.Combine(_scratch.Path, $"{lane}");
            var finished = 0;
            for (var kills = 0; kills <= killsEach; kills++)
            {
                using var child = Isolated.Start(WritingForEver(home));
                var found = child.StandardOutput.ReadLine();
                var firstWrite = child.StandardOutput.ReadLine();
                Thread.Sleep(Random.Shared.Next(10));
                child.Kill();

                // A printed number is already stored, but the write of the next may have been
                // finished or cut off. If 7 was printed last, the file must hold 7 or 8.
                Assert.Contains(found, new[] { $"{finished}", $"{finished + 1}" });
                // The piece after the last line break is empty or cut short by the kill, so it is
                // dropped and the last whole line is taken.
                finished = int.Parse($"{firstWrite}\n{child.StandardOutput.ReadToEnd()}".Split('\n')[..^1][^1]);
            }
        }, TaskCreationOptions.LongRunning)));

        static Action WritingForEver(string home) => () =>
        {
            Folders.Home = home;
            var data = Loaded();
            var purse = data.GetModule<Purse>();
            // Makes the write long enough for a kill to fall within it. Deserialize doesn't read
            // it, so it is set again after the load.
            purse.ballast = new string('x', 200_000);
            while (true)
            {
                Console.WriteLine(purse.coins++);
                data.Save();
            }
        };
    }

    [Theory]
    [InlineData("cut")]
    [InlineData("emptied")]
    [InlineData("garbled")]
    [InlineData("half a text")]
    public void A_damaged_file_is_kept_and_the_previous_state_is_loaded(string damage)
    {
        var home = _scratch.Path;
        Isolated.Run(() =>
        {
            using var host = new TestHost(home: home);
            var before = Loaded();
            Store(before, 1);
            Store(before, 2);
            var whole = File.ReadAllText(PlayerFile);
            var key = CryptKey.Get(KeyTexts.Player);
            // The first three spoil the encrypted text itself; the last still decrypts, but to a
            // text that lacks its final two characters.
            var damaged = damage switch
            {
                "cut" => whole[..(whole.Length / 2)],
                "emptied" => "",
                "garbled" => whole[..100] + "AAAA" + whole[104..],
                _ => whole.Decrypt(key)[..^2].Encrypt(key),
            };
            File.WriteAllText(PlayerFile, damaged);

            var after = Loaded();
            Assert.Equal(1, after.GetModule<Purse>().coins);
            Assert.Contains("damaged", Assert.Single(host.Errors));

            Store(after, 3);
            Store(after, 4);
            Assert.Equal(4, Loaded().GetModule<Purse>().coins);
            Assert.Equal(damaged, File.ReadAllText(PlayerFile + ".damaged1"));
        });
    }

    [Fact]
    public void A_file_with_one_unreadable_module_is_loaded_without_it_and_kept() => Isolated.Run(() =>
    {
        using var host = new TestHost();
        Store(Loaded(), 1);
        var key = CryptKey.Get(KeyTexts.Player);
        // Puts a module of an unknown type in front of the purse. The next save would lose it, so
        // the file as it was must be kept aside.
        var newer = File.ReadAllText(PlayerFile).Decrypt(key).Replace("\"modules\":{", "\"modules\":{{\"type\":\"Pets\"}").Encrypt(key);
        File.WriteAllText(PlayerFile, newer);

        var data = Loaded();
        Assert.Equal(1, data.GetModule<Purse>().coins);
        Store(data, 2);
        Store(data, 3);
        Assert.Equal(newer, File.ReadAllText(PlayerFile + ".damaged1"));
    });

    [Fact]
    public void A_restored_backup_is_still_there_after_a_restart() => Isolated.Run(() =>
    {
        using var host = new TestHost(GlobalCoroutine.Instance.Initialize);
        var data = Loaded();
        Store(data, 1);
        data.Backup("x");
        Store(data, 2);

        data.Restore("none");
        Assert.Equal(2, data.GetModule<Purse>().coins);
        data.Restore("x");
        host.Until(() => OnDisk() == 1);
    });

    [Fact]
    public void Changes_are_written_once_a_second_and_again_after_a_failed_write() => Isolated.Run(() =>
    {
        using var host = new TestHost(GlobalCoroutine.Instance.Initialize);
        // Neither saving data that was never loaded nor loading without a change creates the file.
        new GameData("Player", KeyTexts.Player).Save();
        var purse = Loaded().GetModule<Purse>();
        host.Pass(2);
        Assert.False(File.Exists(PlayerFile));

        for (var frame = 0; frame < 50; frame++)
        {
            Earn();
            host.Step();
        }
        // Fifty frames are less than a second (50 / 60), so the first change is written and the
        // others wait for the next write.
        Assert.Equal(1, purse.writes);
        host.Until(() => OnDisk() == 50);

        // A folder in the place of the new file makes the write fail. The old file must stay as it
        // was, and the change must be written later without a further SetDirty.
        var obstacle = Directory.CreateDirectory(PlayerFile + ".new");
        Earn();
        host.Until(() => host.Errors.Length > 0);
        Assert.Equal(50, OnDisk());
        obstacle.Delete();
        host.Until(() => OnDisk() == 51);

        void Earn()
        {
            purse.coins++;
            purse.SetDirty();
        }
    });

    static int? OnDisk() => TextData.LoadTextFromFile(PlayerFile) is { } stored
        ? new Reader(stored.Decrypt(CryptKey.Get(KeyTexts.Player))).ReadCollection<Purse>("modules").Single()?.coins
        : null;

    static string PlayerFile => Path.Combine(Folders.Data, "Data", "Player.zs");

    static GameData Loaded()
    {
        var data = new GameData("Player", KeyTexts.Player);
        data.Load().MoveNext();
        return data;
    }

    static void Store(GameData data, int coins)
    {
        data.GetModule<Purse>().coins = coins;
        data.Save();
    }

    sealed class Purse : GameData.Module
    {
        public int coins;
        public int writes;
        public string? ballast;

        public override void Serialize(Writer writer)
        {
            writes++;
            writer.Write("ballast", ballast);
            writer.Write("coins", coins);
        }

        public override void Deserialize(Reader reader) => reader.Read("coins", ref coins);
    }
}
