namespace Zentro;

/// <summary>
/// Changes the pitch or the volume of a sound effect each time it is played, by a random factor between <see cref="min"/> and
/// <see cref="max"/>.
/// </summary>
public abstract class SoundModifier : ISerializable
{
    public float min = 0.9f;
    public float max = 0.9f;

    public abstract void Apply(AudioSource source);

    public void Serialize(Writer writer)
    {
        writer.Write("min", min);
        writer.Write("max", max);
    }

    public void Deserialize(Reader reader)
    {
        reader.Read("min", ref min);
        reader.Read("max", ref max);
    }
}

public sealed class SoundPitchModifier : SoundModifier
{
    public override void Apply(AudioSource source) => source.Pitch = ZRandom.main.Range(min, max);
}

public sealed class SoundVolumeModifier : SoundModifier
{
    public override void Apply(AudioSource source) => source.Volume *= ZRandom.main.Range(min, max);
}
