/*
 * Turns an animator's element into a list of states, each with a clip or none, and the ways
 * between them. Read first rewrites the short settings "play" and "triggers" as state elements,
 * then adds the states, and only then the ways, because a way finds its states by name. Triggers
 * and flags are entered in Parameters when they are first mentioned, and a Way stores their
 * indexes in that list. An element that can't be read is reported and the others are still used;
 * if no state is left, the result is the shared Empty.
 */
namespace Gemtide.Engine;

/// <summary>An animator's states, and the ways from one state to another. Several animators can share a state machine.</summary>
sealed class StateMachine
{
    public static readonly StateMachine Empty = new() { States = [new State("", null)] };

    public sealed record State(string Name, Clip? Clip);

    /// <summary>
    /// Leads from one state to another. A way can need a trigger, a flag with a certain value, or both. If it needs neither, it opens once
    /// the current state's clip has played through.
    /// </summary>
    public sealed record Way(State[]? From, State To, int Trigger, int Flag, bool FlagValue)
    {
        public const int None = -1;

        public bool Leaves(State state)
        {
            // A way without From leads from every state, but from To itself only if it has a trigger: a flag would restart To in every
            // frame.
            if (From == null)
                return Trigger != None || !ReferenceEquals(state, To);
            // States are records, so == would compare name and clip. What counts here is whether
            // it is the same object.
            foreach (var from in From)
                if (ReferenceEquals(from, state))
                    return true;
            return false;
        }
    }

    public List<State> States { get; private init; } = [];
    public List<Way> Ways { get; } = [];
    public List<Clip> Clips { get; } = [];
    public List<AnimatorParameter> Parameters { get; } = [];

    /// <summary>Reads the state machine from an animator's element, and removes the child elements that it has read.</summary>
    public static StateMachine Read(Element animator, Library library)
    {
        SpellOutShortForms(animator);
        var parts = animator.Children.FindAll(child => child.Tag is "state" or "go");
        animator.Children.RemoveAll(parts.Contains);

        var machine = new StateMachine();
        foreach (var part in parts.Where(part => part.Tag == "state"))
            library.Try(part.Place, () => machine.AddState(part, library));
        foreach (var part in parts)
            library.Try(part.Place, () => machine.AddWay(part));
        // These ways follow all others in Ways. They have neither trigger nor flag, so each waits
        // for the end of its state's clip.
        foreach (var part in parts)
            if (part["then"] is { } next)
                library.Try(part.Place, () =>
                    machine.Ways.Add(new Way([machine.Named(part["name"])], machine.Named(next), Way.None, Way.None, true)));
        return machine.States.Count > 0 ? machine : Empty;
    }

    /// <summary>
    /// Compares name and kind together, so a trigger and a flag can both be called "Jump" and have
    /// separate indexes. Returns Way.None if there is no such parameter.
    /// </summary>
    public int IndexOf(string name, bool isTrigger)
    {
        for (var i = 0; i < Parameters.Count; i++)
            if (Parameters[i].Name == name && Parameters[i].IsTrigger == isTrigger)
                return i;
        return Way.None;
    }

    /// <summary>
    /// For example, triggers="Jump:Leap, Hit" adds a state Jump with the clip Leap and a state Hit
    /// without a clip, each with "on" set to its own name. play="Walk" becomes a state Walk with
    /// the clip Walk.
    /// </summary>
    static void SpellOutShortForms(Element animator)
    {
        var (play, triggers) = (animator.Take("play"), animator.Take("triggers"));
        if (play != null)
            animator.Children.Insert(0, StateElement(play.Place, play.Value, play.Value));
        if (triggers == null)
            return;
        // Has to run after "play" was inserted, which counts as a state without a trigger and
        // makes Idle needless. The empty clip name means no clip.
        if (!animator.Children.Exists(child => child.Tag == "state" && child["on"] == null))
            animator.Children.Insert(0, StateElement(triggers.Place, "Idle", ""));
        foreach (var pair in Literal.Split(triggers.Value, ','))
        {
            var words = pair.Split(':', 2, StringSplitOptions.TrimEntries);
            // A child that already has this name is kept, so a state that is written out wins over
            // the short form, and a name listed twice counts once.
            if (animator.Children.Exists(child => child["name"] == words[0]))
                continue;
            animator.Children.Add(StateElement(triggers.Place, words[0], words.Length > 1 ? words[1] : ""));
            animator.Children[^1].Set(triggers with { Name = "on", Value = words[0] });
        }
    }

    static Element StateElement(Place place, string name, string clip) =>
        new("state", place) { Settings = { new Setting("name", name, place), new Setting("clip", clip, place) } };

    void AddState(Element state, Library library)
    {
        var name = state["name"] ?? throw new ContentException("a state needs a name");
        if (States.Exists(other => other.Name == name))
            throw new ContentException($"there are two states \"{name}\"");
        Clip? clip = null;
        // A mistake in the clip is caught here rather than by the caller, so the state is still
        // added, without a clip, and ways can lead to it.
        library.Try(state.Place, () =>
        {
            state.Allow("name", "clip", "on", "when", "from", "then", "length", "wrap");
            var isClip = state.Children.Count > 0 || state["length"] != null || state["wrap"] != null;
            if (state["clip"] is not { Length: > 0 } shared)
                clip = isClip ? ClipReader.ReadBody(state, name, library) : null;
            else if (isClip)
                throw new ContentException("a state either names a clip or has tracks, length and wrap of its own");
            else
                clip = (Clip)library.Need(shared, typeof(Clip));
        });
        States.Add(new State(name, clip));
        if (clip != null && !Clips.Contains(clip))
            Clips.Add(clip);
    }

    void AddWay(Element part)
    {
        var (trigger, flag) = (part["on"], part["when"]);
        if (part.Tag == "go")
            part.Allow("from", "to", "on", "when");
        else if (trigger == null && flag == null)
            return;

        // The states are looked up before any parameter is added, so a way with an unknown state
        // leaves Parameters unchanged.
        var from = part["from"] is { } names ? Array.ConvertAll(Literal.Split(names, ','), Named) : null;
        var to = Named(part[part.Tag == "go" ? "to" : "name"]);
        var flagIndex = Parameter(flag?.TrimStart('!'), isTrigger: false);
        // on="Jump, Hit" gives two ways that differ only in their trigger. Without "on", the list
        // holds a single null, which gives one way with the trigger None. when="!Grounded" means
        // the flag Grounded with the value false.
        foreach (var one in trigger == null ? [null] : (string?[])Literal.Split(trigger, ','))
            Ways.Add(new Way(from, to, Parameter(one, isTrigger: true), flagIndex, flag?.StartsWith('!') != true));
    }

    /// <summary>
    /// Adds the parameter at its first mention, so ways that use the same name and kind share one
    /// index.
    /// </summary>
    int Parameter(string? name, bool isTrigger)
    {
        if (name == null)
            return Way.None;
        if (IndexOf(name, isTrigger) == Way.None)
            Parameters.Add(new AnimatorParameter(name, isTrigger));
        return IndexOf(name, isTrigger);
    }

    State Named(string? name) =>
        States.Find(state => state.Name == name) ?? throw ContentException.Unknown("state", name ?? "", States.Select(state => state.Name));
}

public sealed record AnimatorParameter(string Name, bool IsTrigger);
