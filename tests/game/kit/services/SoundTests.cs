/*
 * Checks music and sound effects by running simulated time and then reading which sources sound,
 * at what volume and at what position. Music goes through SoundController, which cross-fades
 * pieces and remembers positions; effects are played by ID from SoundBase.storage. The tests start
 * sounds through Play and read Audio.Sounding after enough time for a fade or a clip to end.
 */
using Zentro;

namespace Gemtide.Game.Tests.Kit;

public sealed class SoundTests
{
    [Fact]
    public void Music_follows_the_stored_switch_and_cross_fades_to_the_piece_asked_for_last() => Isolated.Run(() =>
    {
        // The volume is stored by the callback given to the host, before the test asks for music.
        // The piece still sounds, at volume 0, which is why it can fade in later without being
        // started again.
        using var kit = new KitHost(_ => Settings.SetFloat("SOUND_MUSIC_VOLUME", 0));
        SoundController.GetClip(SoundController.MainTheme, SoundController.PlayMusic).Run();
        kit.Until(() => Audio.Sounding.Any());
        kit.Pass(1);
        Assert.Equal(0, Audio.Sounding.Single().Volume);

        SoundController.MusicVolume = 1;
        kit.Pass(1.1f);
        Assert.Equal(new Sound("GemtideMainTheme", 0.3375f, 1, Loops: true), Audio.Sounding.Single());

        Play("AttackMusic");
        Play("VillageMusic");
        kit.Until(() => Audio.Sounding.Count() == 2);
        kit.Pass(1);
        // One second into the cross-fade both pieces are near the same volume, between 0.1675 and
        // 0.2075; 1.1 seconds later the older one is gone.
        Assert.All(Audio.Sounding, piece => Assert.Equal(0.1875f, piece.Volume, 0.02f));
        kit.Pass(1.1f);
        Assert.Equal("VillageMusic", Audio.Sounding.Single().Name);

        // A piece that is started again while it fades out must play on.
        SoundController.StopMusic();
        Play("VillageMusic");
        kit.Pass(200);
        Assert.Equal(new Sound("VillageMusic", 0.3375f, 1, Loops: true), Audio.Sounding.Single());
    });

    [Fact]
    public void The_boards_two_pieces_alternate_and_go_on_where_the_village_interrupted_them() => Isolated.Run(() =>
    {
        using var kit = new KitHost();
        PlayBoardTheme();
        kit.Pass(40);
        Play("VillageMusic");
        kit.Pass(10);
        PlayBoardTheme();
        kit.Step(2);
        // The theme had played for 40 seconds; the 10 seconds of village music do not count, so it
        // resumes at 40 and not at 50.
        Assert.Equal(40, SoundController.musicSource!.Position, 0.1f);

        kit.Pass(SoundController.musicSource.Clip!.Length - 40);
        Assert.Equal("GemtideSecondTheme", SoundController.musicSource.Clip.Name);
        // The first clip has just reached its full length, yet the second has already played for
        // over a second: it starts before the first one ends.
        Assert.InRange(SoundController.musicSource.Position, 1, 1.3f);
        kit.Pass(SoundController.musicSource.Clip.Length);
        Assert.Equal("GemtideMainTheme", Audio.Sounding.Single().Name);

        static void PlayBoardTheme() => SoundController.GetClip(SoundController.BoardTheme, SoundController.PlayMusic).Run();
    });

    [Fact]
    public void A_loop_plays_until_it_is_stopped_and_finished_sources_are_used_again() => Isolated.Run(() =>
    {
        using var kit = new KitHost();
        Play("Shuffle", loop: true);
        for (var i = 0; i < 20; i++)
        {
            Play("SwapBegin");
            kit.Pass(1);
        }
        Assert.Equal("Shuffle", Audio.Sounding.Single().Name);
        // Twenty short sounds in a row share one source, and the loop holds the other.
        Assert.Equal(2, Scene.FindAll<AudioSource>().Count());

        Play("Shuffle");
        SoundBase.storage.GetItemByID("Shuffle")!.Stop();
        kit.Step();
        // Stop ends the loop but leaves the single playback that was started beside it.
        Assert.False(Audio.Sounding.Single().Loops);
    });

    static void Play(string id, bool loop = false) => SoundBase.storage.GetItemByID(id)!.Play(loop);
}
