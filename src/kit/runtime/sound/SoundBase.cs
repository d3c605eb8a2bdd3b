using System.Collections;

namespace Zentro;

/// <summary>An entry in the catalogue of sounds and music. The game plays it by its ID.</summary>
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

    // Loads all effects in advance, so that none is late when it is first played. They are loaded one by one, so that the launch isn't
    // slowed down.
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

/// <summary>An effect that plays one of its files, chosen at random.</summary>
public sealed class SoundShuffle : SoundEffect
{
    public readonly List<string> paths = [];

    public override string? GetSoundPath() => paths.GetRandom();

    // Stops all files, because it isn't known which one was chosen.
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

/// <summary>A piece of music, which always loops.</summary>
public sealed class Music : SoundBase
{
    // The piece that was requested last. A piece that was requested earlier may take longer to load, and must not be played then.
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
