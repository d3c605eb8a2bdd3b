namespace Zentro;

/// <summary>
/// Stores whether music is switched on, and the place in the game whose music was requested last. The music itself is played by
/// <see cref="SoundController"/>.
/// </summary>
public sealed class MusicController : SettingsModule
{
    public bool musicEnabled = true;

    public float targetVolume => musicEnabled ? 1 : 0;
    public Dictionary<string, List<string>> musicEventNames { get; } = [];
    public string? currentPlace { get; private set; }

    public void Play(string? place, bool force = false, params Parameter[] parameters)
    {
        if (!force && place == currentPlace)
            return;
        OnPlaceRequest(place);
        currentPlace = place;
    }

    public void OnPlaceRequest(string? place)
    {
        if (!place.IsNullOrEmpty())
            musicEventNames.TryAdd(place, []);
    }

    public override void Serialize(Writer writer) => writer.Write("music", musicEnabled);

    public override void Deserialize(Reader reader) => reader.Read("music", ref musicEnabled);

    [OnLaunch(1000)]
    static void InitializeOnLoad() => GameSettings.Instance?.GetModule<MusicController>();

    public readonly record struct Parameter(string name, float value)
    {
        public static Parameter New(string name, float value) => new(name, value);
    }
}
