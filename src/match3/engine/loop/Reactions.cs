using System.Collections;

namespace ZMatchThree.Core;

/// <summary>Something that the board does by itself after a move, a match or a fall.</summary>
public abstract class Reaction : LevelContent
{
    [Flags]
    public enum Type { Move = 1, Match = 2, Gravity = 4 }

    /// <summary>The reaction with the lowest number runs first.</summary>
    public abstract int GetPriority();

    /// <summary>The routine may yield a <see cref="Reactor.Result"/> to say what follows; the last one counts.</summary>
    public abstract IEnumerator React();

    public abstract Type GetReactionType();

    public override SpaceObject? EmitBody() => null;

    public override System.Type GetContentBaseType() => typeof(Reaction);
}

/// <summary>A reaction that is due, with its running routine.</summary>
public sealed class Reactor(Func<IEnumerator> provider, Reaction reaction)
{
    public enum Result { CompleteToGravity, GravityToRepeate, CompleteToContinue }

    public readonly Reaction reaction = reaction;

    public IEnumerator logic { get; private set; } = provider();

    public void Reset() => logic = provider();
}

/// <summary>The reactions of one field that are due, in the order in which they will run.</summary>
public sealed class Reactions(Field field)
{
    public readonly List<Reactor> reactors = [];

    public static Reactions Get(Field field)
    {
        if (field.fieldContext.GetArgument<Reactions>() is not { } reactions)
            field.fieldContext.SetArgument(reactions = new Reactions(field));
        return reactions;
    }

    public void Fill(Reaction.Type type)
    {
        foreach (var reaction in field.fieldContext.GetAll<Reaction>())
        {
            if ((reaction.GetReactionType() & type) != 0 && !reactors.Exists(reactor => reactor.reaction == reaction))
                reactors.Add(new Reactor(reaction.React, reaction));
        }
        reactors.Sort(static (a, b) => a.reaction.GetPriority().CompareTo(b.reaction.GetPriority()));
    }

    /// <summary>Returns the field's reaction of the class <typeparamref name="T"/>. If there is none, adds one first.</summary>
    public T? Emit<T>() where T : Reaction, new()
    {
        try
        {
            if (field.fieldContext.Get<T>() is not { } reaction)
                field.AddContent(reaction = new T());
            return reaction;
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
            return null;
        }
    }
}
