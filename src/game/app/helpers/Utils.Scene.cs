/*
 * Loads prefabs, places UI rectangles inside a parent, and answers questions about animators. The
 * methods keep no state, and the placing ones build on SetPivot and SetAnchor from
 * UiRectExtensions.
 */
using Vexo.App;
using Vexo.Play;
using ZMatchThree.Core;

namespace Vexo;

public static partial class Utils
{
    public static SceneObject? GetGenericRewardContainer() => Resources.Load<SceneObject>("Rewards/RewardContainerPrefab");

    public static T? GetMessageViewPrefab<T>(string name) where T : Component => GetPrefab<T>("InGameMessages", name);

    /// <summary>
    /// The path is folder/name. A missing prefab is logged and returned as null, so callers have to
    /// check.
    /// </summary>
    public static T? GetPrefab<T>(string folder, string name) where T : Component
    {
        var prefab = Resources.Find<T>($"{folder}/{name}");
        if (prefab == null)
            VexoLog.LogError($"Utils: Couldn't find the prefab {name} at the path {folder}/{name}!");
        return prefab;
    }

    /// <summary>Returns the slots of the collection, except those with indestructible content.</summary>
    public static IEnumerable<Slot> NonIndestructibleChips<T>(IEnumerable<T> collection) =>
        collection.OfType<Slot>().Where(slot => !MatchManager.IsIndestructibleChip(slot.GetCurrentContent()));

    public static void SetAndStretchToParentSize(this UiRect rect, UiRect parent)
    {
        rect.SetParent(parent, keepWorld: true);
        rect.SetPivot(PivotPresets.MiddleCenter);
        rect.FillParent();
    }

    public static void AnchorToParentTop(this UiRect rect, UiRect parent)
    {
        rect.SetParent(parent, keepWorld: true);
        // The pivot is the top right corner and the anchor the middle of the parent's top edge, so
        // the rectangle hangs to the left of that middle.
        rect.SetPivot(PivotPresets.TopRight);
        rect.SetAnchor(AnchorPresets.TopCenter);
        rect.SizeDelta = Vector2.Zero;
    }

    /// <summary>
    /// Destroys the objects of the direct children but keeps the transform itself, which is
    /// returned for further calls.
    /// </summary>
    public static Transform DestroyChildren(Transform transform)
    {
        foreach (var child in transform.Children)
            child.Object.Destroy();
        return transform;
    }

    public static void AddSpriteAtTextEnd(string text, Sprite? sprite, Label label, float imageSize, int fontSize)
    {
        label.InlineSprite = sprite;
        label.Size = 64;
        // Text and image get separate size tags, so each keeps its own size whatever the label's
        // Size is.
        label.Text = $"<size={fontSize}>{text}</size> <size={imageSize}><sprite=0>";
    }

    public static float GetAnimationDuration(this Animator? animator, string? animationName)
    {
        if (string.IsNullOrEmpty(animationName))
            return 0;

        // A missing animator and a clip of length 0 are treated alike: both are logged and return
        // 0. An empty name returns 0 above without a log entry.
        var length = animator == null ? 0 : animator.ClipLength(animationName);
        if (length == 0)
            VexoLog.LogError($"Utils: Couldn't find animation named {animationName}!");
        return length;
    }

    public static bool AnimatorIsPlaying(this Animator animator) => animator is { StateLength: > 0, StateProgress: < 1 };

    /// <summary>
    /// The first check is also false for a null animator, so StateName is read only on an existing
    /// one.
    /// </summary>
    public static bool AnimatorIsPlaying(this Animator animator, string stateName) =>
        animator.AnimatorIsPlaying() && animator.StateName == stateName;

    public static void ResetAllAnimatorTriggers(this Animator animator) => animator.ResetTriggers();
}
