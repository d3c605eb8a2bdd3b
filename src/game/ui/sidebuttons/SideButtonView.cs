namespace Vexo.UI;

/// <summary>One set of side buttons: a row that holds the left column, the middle buttons and the right column.</summary>
public sealed class SideButtonView : Component
{
    CanvasGroup _canvasGroup = null!;
    Transform _middleRowContainer = null!;
    Transform _leftColumnContainer = null!;
    Transform _rightColumnContainer = null!;

    public enum ContainerType { Left, Middle, Right }

    /// <summary>Gives the copy, which stands in a holder of its own, free to move without disturbing the layout.</summary>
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
