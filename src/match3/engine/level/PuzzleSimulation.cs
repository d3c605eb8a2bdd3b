namespace ZMatchThree.Core;

/// <summary>Says whether a level is played with pictures, sounds and pauses, or only computed.</summary>
public abstract class PuzzleSimulation(bool show)
{
    public virtual bool AllowSounds() => show;

    public virtual bool AllowAnimations() => show;

    public virtual bool AllowEffects() => show;

    public virtual bool AllowToWait() => show;

    public virtual bool AllowBodies() => show;
}

public sealed class GeneralPuzzleSimulation() : PuzzleSimulation(show: true);

public sealed class FastForwardSimulation() : PuzzleSimulation(show: false);

public interface IPuzzleSimulationSensitive
{
    void OnChangeSimulation(PuzzleSimulation simulation);
}
