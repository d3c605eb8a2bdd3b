/*
 * Finds the first possible move, waits for access to the gameplay, shows the hand and then waits
 * for the next MatchingTask before it pushes the field to the output. If the layer isn't in the
 * level or there is no move, it goes on at once.
 */
using System.Collections;

namespace ZMatchThree.Core;

/// <summary>Shows a possible move with the helper hand, and goes on when the player has made a move.</summary>
public sealed class MatchThreeSwapHelpNode : ActionNode
{
    public string? layerID;
    public string? handName;

    public override IEnumerator Logic(object[] args)
    {
        if (args.OfType<Field>().FirstOrDefault() is not { } field)
            yield break;

        if (field.level.layers.Any(layer => layer.ID == layerID) && field.gameplay is MatchThreeGameplay gameplay
            && gameplay.FindMoves().FirstOrDefault() is { } move)
        {
            using (var access = gameplay.NewExternalTask())
            {
                yield return access.WaitAccess();
                // The board may have changed during the wait, so the hand appears only if the same
                // move still comes first.
                if (gameplay.FindMoves().FirstOrDefault() is { } current && current.A == move.A && current.B == move.B)
                    ShowHand(current, field);
            }

            yield return gameplay.WaitForTask<MatchingTask>();
            gameplay.hintLockers.Remove(this);
        }

        Push(outputPort, field);
    }

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("handName", handName);
        writer.Write("layerID", layerID);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        reader.Read("handName", ref handName);
        reader.Read("layerID", ref layerID);
    }

    void ShowHand(MatchThreeGameplay.Move move, Field field)
    {
        // Added before the hand is created, so the lock holds even without a hand, until Logic
        // removes it.
        field.gameplay.hintLockers.Add(this);
        if (AssetManager.Create<HelperHand>(handName) is not { } hand)
            return;

        hand.Transform.SetParent(field.root, false);
        hand.Transform.Reset();
        hand.Animate(move, field);
    }
}
