namespace Vexo.UI;

/// <summary>One set of side buttons: a left column, a row in the middle and a right column.</summary>
public sealed class SideButtonView : Component
{
    CanvasGroup _canvasGroup = null!;
    Transform _middleRowContainer = null!;
    Transform _leftColumnContainer = null!;
    Transform _rightColumnContainer = null!;

    public enum ContainerType { Left, Middle, Right }

    /// <summary>
    /// Adds a copy of the button and returns it. The copy lies in a holder of its own, so that it can move without changing the layout.
    /// </summary>
    public SideButtonBase AddButtonToContainer(SideButtonBase button, ContainerType containerType, SceneObject holder)
    {
        var container = containerType switch
        {
            ContainerType.Left => _leftColumnContainer,
            ContainerType.Middle => _middleRowContainer,
            _ => _rightColumnContainer,
        };
        return button.Instantiate(holder.Instantiate(container).Transform);
    }

    public void ShowView() => Toggle(true);

    public void HideView() => Toggle(false);

    internal void Arrange(ContainerType containerType, IEnumerable<SideButtonBase> inOrder)
    {
        var position = containerType == ContainerType.Middle ? 1 : 0;
        foreach (var button in inOrder)
            button.Holder.SiblingIndex = position++;
    }

    void Toggle(bool isShown)
    {
        _canvasGroup.Alpha = isShown ? 1 : 0;
        _canvasGroup.BlocksTaps = _canvasGroup.Interactable = isShown;
    }
}
