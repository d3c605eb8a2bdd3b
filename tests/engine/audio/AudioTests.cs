/*
 * Checks how sources and the mixer treat clips: length, loops, seams, limits and volume. Each test
 * has its own host, one source and a list of the sounds that Audio reports as started. Clips are
 * loaded before they are played, then time is moved on by hand, and the result is read from
 * Audio.Sounding, from the list or from a recording of the mixed samples.
 */
namespace Gemtide.Engine.Tests;

public sealed class AudioTests : IDisposable
{
    /// <summary>
    /// The number of samples in a second of a recording, which has two for each moment.
    /// </summary>
    const int Second = 2 * Recording.Rate;

    readonly TestHost _host = new();
    readonly AudioSource _source = new SceneObject("source").Add<AudioSource>();
    readonly List<Sound> _started = [];

    public AudioTests() => Audio.Started += _started.Add;

    public void Dispose() => _host.Dispose();

    [Fact]
    public void A_faster_clip_ends_sooner_and_every_clip_ends_with_its_source()
    {
        _source.Clip = Loaded("BombEffect");
        _source.Play();
        _source.Pitch = 2;
        // At pitch 2 the clip lasts half its length. The test looks 0.05 seconds before that end
        // and 0.05 seconds after it.
        _host.Pass(_source.Clip.Length / 2 - 0.05f);
        Assert.True(_source.IsPlaying);
        _host.Pass(0.1f);
        Assert.False(_source.IsPlaying);

        _source.Loop = true;
        _source.Play();
        // Hiding the object doesn't end its loop; only destroying it does, once a step has passed.
        _source.Object.SetActive(false);
        _host.Pass(10);
        Assert.Single(Audio.Sounding);
        _source.Object.Destroy();
        _host.Step();
        Assert.Empty(Audio.Sounding);
    }

    [Fact]
    public void A_loop_restarted_at_once_is_not_refused()
    {
        (_source.Clip, _source.Loop) = (Loaded("Shuffle"), true);
        for (var i = 0; i < 2; i++)
        {
            _source.Play();
            _host.Step();
        }

        Assert.Single(Audio.Sounding);
    }

    [Fact]
    public void A_long_piece_joins_its_end_to_its_beginning_without_a_seam()
    {
        var recording = _host.Record();
        (_source.Clip, _source.Loop) = (Loaded("Music/VillageMusic"), true);
        _source.Play();
        _host.Pass(2 * _source.Clip.Length);

        // Rounding comes before doubling, so a round is an even number of samples and each channel
        // is compared with itself. After two rounds, the first from its second 1 on must equal the
        // stretch exactly one round later.
        var (second, round) = (2 * Recording.Rate, 2 * (int)MathF.Round(_source.Clip.Length * Recording.Rate));
        Assert.Equal(recording.Samples[second..^round], recording.Samples[(second + round)..]);
        Assert.InRange(recording.Loudness(), -30, -15);
    }

    [Fact]
    public void A_long_piece_can_begin_in_its_middle_but_not_right_before_its_end()
    {
        (_source.Clip, _source.Loop) = (Loaded("Music/VillageMusic"), true);
        var recording = _host.Record();
        var beginning = Heard(from: 0, seconds: 4);
        // The first recording covers 0.1 to 4.1 seconds of the piece, so its part from second 3 on
        // is 3.1 to 4.1. Starting at 3 and leaving out 0.1 seconds gives the same stretch.
        Assert.Equal(beginning[(3 * Second)..], Heard(from: 3, seconds: 1));
        // A start 0.01 seconds before the end is treated as a start at 0.
        Assert.Equal(beginning[..Second], Heard(from: _source.Clip.Length - 0.01f, seconds: 1));

        // Leaves out the first 0.1 seconds, in which the previous piece fades out.
        float[] Heard(float from, float seconds)
        {
            _source.Play(from);
            _host.Pass(0.1f);
            var start = recording.Samples.Length;
            _host.Pass(seconds);
            return recording.Samples[start..].ToArray();
        }
    }

    [Fact]
    public void Music_plays_on_after_a_pause_so_long_that_its_buffer_was_empty() => Isolated.Run(() =>
    {
        using var host = new TestHost();
        var recording = host.Record();
        var source = new SceneObject("source").Add<AudioSource>();
        (source.Clip, source.Loop) = (AudioClip.At("Music/VillageMusic.ogg"), true);
        source.Play();
        host.Pass(1);
        recording.Take(3);

        // Measuring begins only here, so the silence of the pause doesn't lower the average.
        var resumed = recording.Seconds;
        host.Pass(2);
        Assert.InRange(recording.AverageLoudness(resumed), -40, -20);
    });

    [Fact]
    public void A_missing_file_is_logged_and_stays_silent()
    {
        _source.Clip = AudioClip.At("Nothing.ogg");
        _source.Play();
        _host.Until(() => !_source.IsPlaying);

        Assert.Contains("Nothing.ogg", Assert.Single(_host.Errors));
        // Started isn't raised for a clip that couldn't be loaded.
        Assert.Empty(_started);
    }

    [Fact]
    public void Many_coins_at_once_make_few_sounds_which_get_higher_until_a_pause()
    {
        var coin = Loaded("CoinsCollectEffect");
        for (var frame = 0; frame < 28; frame++)
        {
            _source.PlayOneShot(coin);
            _source.PlayOneShot(coin);
            _host.Step();
            Assert.InRange(Audio.Sounding.Count(), 1, 4);
        }
        _host.Pass(0.5f);
        _source.PlayOneShot(coin);
        _host.Step();

        // Turns pitches into semitones above the normal one: 1.5 gives 7 and 2 gives 12. The 56
        // requests of the loop start just seven sounds, which climb to an octave and stay there.
        // After half a second of quiet the eighth is back at 0.
        Assert.Equal([0, 2, 4, 7, 9, 12, 12, 0], _started.Select(sound => (int)MathF.Round(12 * MathF.Log2(sound.Pitch))));
    }

    [Fact]
    public void With_too_many_sounds_the_oldest_quiet_one_ends_and_a_loud_one_softens_the_music()
    {
        var (music, blast) = (Loaded("Music/VillageMusic"), Loaded("SpecialSymbolsMixEffect"));
        string[] names =
        [
            "AttackLaunch", "AttackUnSuccessful", "BuildEffect", "CoinsEffect", "CollectChestRewardsEffect", "ExtraMovesFlyEffect",
            "RocketEffect", "ShieldCollectEffect", "Shuffle", "StarFlyEffect", "SwapBegin", "UserAvatarEffect",
        ];
        var quiet = Array.ConvertAll(names, Loaded);

        Array.ForEach([music, blast, .. quiet], _source.PlayOneShot);
        _host.Step();
        // Of the fourteen sounds only AttackLaunch has ended. The music and the blast were started
        // before it but are spared.
        Assert.Equal(["VillageMusic", "SpecialSymbolsMixEffect", .. names[1..]], Audio.Sounding.Select(sound => sound.Name));

        _host.Pass(0.15f);
        // The music is the oldest sound and so comes first. The blast lowers it to 0.3375 * 0.398,
        // about 0.134, and 0.8 seconds after the blast's end it is back at exactly 0.3375.
        Assert.Equal(0.3375f * 0.398f, Audio.Sounding.First().Volume, 0.001f);
        _host.Pass(blast.Length + 0.8f);
        Assert.Equal(0.3375f, Audio.Sounding.First().Volume);
    }

    [Fact]
    public void An_actions_own_sound_replaces_the_click_but_only_in_the_same_frame()
    {
        var (action, click) = (Loaded("BuildEffect"), Loaded("VexoButtonClickEffect"));
        _source.PlayOneShot(action);
        // Asked for in the same frame as the action's sound, the click is dropped. A frame later
        // it sounds beside the action's sound, which goes on.
        _source.PlayOneShot(click);
        _host.Step();
        _source.PlayOneShot(click);
        _host.Step();

        Assert.Equal(["BuildEffect", "VexoButtonClickEffect"], _started.Select(sound => sound.Name));
        Assert.Equal(2, Audio.Sounding.Count());
    }

    AudioClip Loaded(string name)
    {
        var clip = AudioClip.At(name + ".ogg");
        clip.Load();
        // Waiting here keeps the loading time out of the tests, which count single frames and need
        // the clip's length.
        _host.Until(() => clip.IsLoaded);
        return clip;
    }
}
