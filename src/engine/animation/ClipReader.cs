/*
 * Builds a Clip from a content element whose children are tracks and events. Read checks the
 * settings of an element that is itself a clip, while ReadBody leaves that check to its caller,
 * such as a state with tracks of its own. Each setting of a track line becomes one Track and each
 * event line one ClipEvent, every one inside Library.Try, so that a mistake costs only that track
 * or event.
 */
namespace Gemtide.Engine;

static class ClipReader
{
    public static Clip Read(Element clip, string name, Library library)
    {
        clip.Allow("name", "length", "wrap");
        return ReadBody(clip, clip["name"] ?? name, library);
    }

    public static Clip ReadBody(Element clip, string name, Library library)
    {
        var (tracks, events) = (new List<Track>(), new List<ClipEvent>());
        foreach (var line in clip.Children)
        {
            // "of" is taken out first, because the settings that are left are read as channel
            // names or checked by Allow.
            var path = Steps(line.Take("of")?.Value ?? "");
            if (line.Tag == "track")
                foreach (var setting in line.Settings)
                    library.Try(setting.Place, () => tracks.Add(ReadTrack(path, setting, library)));
            else
                library.Try(line.Place, () => events.Add(ReadEvent(path, line, library)));
        }

        // Without a length of its own, the clip ends at its last key or event: tracks up to 0.5
        // and an event at 0.8 give 0.8.
        var end = 0f;
        foreach (var track in tracks)
            end = Math.Max(end, track.Length);
        foreach (var each in events)
            end = Math.Max(end, each.Time);
        return new Clip
        {
            Name = name,
            Length = clip["length"] is { } length ? Literal.Read<float>(length) : end,
            Wrap = Literal.Read<WrapMode>(clip["wrap"] ?? "once"),
            Tracks = [.. tracks],
            Events = [.. events],
        };
    }

    public static string[] Steps(string path) => Array.FindAll(Literal.Split(path, '/'), step => step != ".");

    static ClipEvent ReadEvent(string[] path, Element line, Library library)
    {
        if (line.Tag != "event")
            throw ContentException.Unknown("part of a clip named", line.Tag, ["track", "event"]);
        line.Allow("at", "call", "with");
        var method = line["call"] ?? throw new ContentException("an event needs call=\"Method\"");
        return new ClipEvent(Literal.Read<float>(line["at"] ?? "0"), path, method, line["with"], line.Place, library);
    }

    static Track ReadTrack(string[] path, Setting setting, Library library)
    {
        var channel = Channel.Named(setting.Name);
        var fields = new Fields(library, null);
        // Flags and sprites have no values in between, so their keys get Ease.Step, whatever ease
        // was read with them.
        var jumps = channel.Type == typeof(bool) || channel.Type == typeof(Sprite);
        return new Track(path, channel, Array.ConvertAll(Literal.Keys(setting.Value), key =>
        {
            var value = setting.Name == "scale" ? Literal.Scale(key.Value) : fields.Read(channel.Type, key.Value);
            return new Track.Key(key.Time, Wrap(value), jumps ? Ease.Step : key.Ease);
        }));
    }

    /// <summary>
    /// Null becomes a value without a sprite. A type that isn't listed fails the cast, which Try
    /// reports for that setting.
    /// </summary>
    static TrackValue Wrap(object? value) => value switch
    {
        float number => number,
        int number => number,
        bool flag => flag,
        Vector2 vector => vector,
        Vector3 vector => vector,
        Color color => color,
        _ => new TrackValue(default, (Sprite?)value),
    };
}
