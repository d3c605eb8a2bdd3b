using ZMatchThree.Core;

namespace Zentro.Effects;

/// <summary>Counts the steps of the running cascade, so that each can look larger and sound higher than the one before.</summary>
sealed class Cascade
{
    const int TopStep = 8;

    int step = 1;

    public static int StepOf(GameEntity? entity)
    {
        if (entity is not LevelContent { events: { } events } content)
            return 1;

        if (content.context.GetArgument<Cascade>() is not { } cascade)
        {
            content.context.SetArgument(cascade = new Cascade());
            events.onStartTask += cascade.OnStartTask;
        }

        return Math.Min(cascade.step, TopStep);
    }

    void OnStartTask(LevelGameplay.Task task) => step = task switch
    {
        WaitTask => 1,
        GravityTask => step + 1,
        _ => step,
    };
}

/// <summary>The sounds of a chip. The sound of its destruction gets higher with each step of the cascade.</summary>
public sealed class CascadeSound : ContentSound
{
    public override void Play(string? soundName)
    {
        if (soundName == "Destroying")
            PlayByID($"{soundName}_{Cascade.StepOf(Object.Get<SpaceObject>()?.item)}");
        else
            base.Play(soundName);
    }
}

/// <summary>Makes a part of an effect larger with each step of the cascade.</summary>
public sealed class CascadeSwell : Component, IOnSetBodyHandler
{
    public float growth = 0.07f;

    public void OnSetBody(GameEntity entity) => Transform.LocalScale = new Vector3(1 + growth * (Cascade.StepOf(entity) - 1));
}
