using System.Collections;

namespace Zentro;

/// <summary>An entry of the sound catalogue, which the game plays by its ID.</summary>
public abstract class SoundBase : ISerializableID
{
    public static Storage<SoundBase> storage => field ??= new("Sounds", TextCatalog.StreamingAssets);

    public string ID { get; set; } = "";

    public abstract void Play(bool loop = false);

    public abstract void Stop();

    public virtual void Serialize(Writer writer) => writer.Write("ID", ID);

    public virtual void Deserialize(Reader reader) => ID = reader.Read<string>("ID") ?? "";

    [OnLaunch(1000)]
    static void OnLaunch() => LoadEffects().Run();

    // Ahead of need, so that no effect comes late the first time, and one by one, so that the start isn't crowded.
    static IEnumerator LoadEffects()
    {
        foreach (var path in storage.Items<SoundShuffle>().SelectMany(effect => effect.paths))
            yield return AudioClip.At(path).Load();
    }
}

public abstract class SoundEffect : SoundBase
{
    public readonly List<SoundModifier> modifiers = [];

    public abstract string? GetSoundPath();

    public override void Play(bool loop = false) => SoundController.GetClip(GetSoundPath(), clip =>
    {
        SoundController.PlayEffectSpecialSource(clip, out var source, loop);
        foreach (var modifier in modifiers)
            modifier.Apply(source);
    }).Run();

    public override void Stop() => SoundController.GetClip(GetSoundPath(), SoundController.StopSound).Run();

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("modifiers", modifiers);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        modifiers.Reuse(reader.ReadCollection<SoundModifier>("modifiers").NotNull());
    }
}

/// <summary>An effect that plays one of its files at random.</summary>
public sealed class SoundShuffle : SoundEffect
{
    public readonly List<string> paths = [];

    public override string? GetSoundPath() => paths.GetRandom();

    // A second draw might not name the file that is playing.
    public override void Stop() => paths.ForEach(path => SoundController.GetClip(path, SoundController.StopSound).Run());

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("paths", paths);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        paths.Reuse(reader.ReadCollection<string>("paths").NotNull());
    }
}

/// <summary>Always loops.</summary>
public sealed class Music : SoundBase
{
    // Pieces take different times to load: the one asked for last must win, not the one that arrives last.
    static Music? _wanted;

    public string? path;

    public override void Play(bool loop = false)
    {
        _wanted = this;
        SoundController.GetClip(path, clip =>
        {
            if (_wanted == this)
                SoundController.PlayMusic(clip);
        }).Run();
    }

    public override void Stop()
    {
        _wanted = null;
        SoundController.StopMusic();
    }

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("path", path);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        reader.Read("path", ref path);
    }
}
