/*
 * Defines the parts that pages are made of and their life cycle. Page.AddElement takes an element,
 * places it, sets its page and calls OnSetup; Rollout puts settings back to their defaults, so
 * that a pooled element doesn't carry them into its next use. A container nests further elements,
 * which belong to the page as well.
 */
namespace Zentro.ComposedPages;

/// <summary>A ready-made part of a <see cref="Page"/>, such as a title or a button. It is taken from a pool.</summary>
public class ComposedElement : ContextedBehaviour, IReserved
{
    public Page page { get; internal set; } = null!;
    public LayoutElement layout => Object.GetOrAdd<LayoutElement>();

    /// <summary>Is called after the element has been placed on its page.</summary>
    public virtual void OnSetup()
    {
    }

    /// <summary>
    /// Page.Show activates the element according to this result.
    /// </summary>
    public virtual bool IsVisible() => true;

    public virtual void Rollout()
    {
    }

    internal void PlaceIn(Transform parent)
    {
        Transform.SetParent(parent, keepWorld: false);
        Transform.Reset();
    }
}

public class ComposedElementTitled : ComposedElement
{
    Label? title;

    public void SetTitle(string text) => title?.Text = text;

    public override void Rollout() => SetTitle("");
}

public sealed class ComposedOther : ComposedElement;

public sealed class ComposedFlexibleSpace : ComposedElement
{
    public void SetWeight(float weight) => layout.FlexibleHeight = weight;

    public override void Rollout() => SetWeight(1);
}

public sealed class ComposedContainer : ComposedElement
{
    readonly List<ComposedElement> elements = [];
    Transform? root;

    public Transform Root => root ? root : Transform;

    public void SetHeight(float height) => layout.PreferredHeight = height;

    public T AddElement<T>(string? name = null) where T : ComposedElement
    {
        // The page places the element in its own container and lists it, so Show and Hide reach it
        // too. Only then is it moved under Root.
        var element = page.AddElement<T>(name);
        if (element)
        {
            element.PlaceIn(Root);
            elements.Add(element);
        }
        return element!;
    }

    public T AddElementWithSuffix<T>(string suffix) where T : ComposedElement => AddElement<T>(typeof(T).Name + suffix);

    public override void OnKill()
    {
        foreach (var element in elements)
            element.Kill();
        elements.Clear();
    }

    public override void Rollout() => SetHeight(-1);
}
