/*
 * Prepares scoring when it is added to a space: it puts the script events into the context, adds a
 * Score and starts a routine that keeps bars, labels and star notches up to date. The stars must
 * be set before that, because they are handed to the score there.
 */
using System.Collections;

namespace ZMatchThree.Core;

/// <summary>Creates the events and the score of a running level, and lets the displayed score count up.</summary>
public sealed class LevelScriptPipeline : GameEntity
{
    public LevelStars stars = new();

    public override void OnAddToSpace(Space space)
    {
        base.OnAddToSpace(space);
        space.context.SetArgument(new LevelScriptEvents());
        var score = new Score { stars = stars };
        ScoreAnimation(score).Run(space.coroutine);
        space.AddItem(score);
    }

    IEnumerator ScoreAnimation(Score score)
    {
        var bars = Behaviour.GetAllByID<ScoreBar>("Field.ScoreBar").ToArray();
        var labels = Behaviour.GetAllByID<LabelFormat>("Field.Score").ToArray();
        var notches = Behaviour.GetAllByID<StarNotch>("Field.StarNotch").ToArray();
        foreach (var notch in notches)
            notch.Place(stars);

        var shown = score.value;
        while (true)
        {
            foreach (var label in labels)
                label["value"] = shown.ToString();
            foreach (var bar in bars)
                bar.SetFillValue((float)shown / stars.Third);
            foreach (var notch in notches)
                notch.OnChangeScore(shown);

            // Waits at least one frame, and then until the score differs from what is shown.
            do
                yield return null;
            while (shown == score.value);
            // Closes a twentieth of the gap per frame, plus 1 so that small gaps close too: from 0
            // towards 100 it shows 6, 11, 16. A score that drops is shown at once, because of Min.
            shown = Math.Min(score.value, shown + (score.value - shown) / 20 + 1);
        }
    }
}
