/*
 * Gives GraphicCopy its source field, which may be null, as Original.
 */
namespace Zentro.Shapes;

public sealed class UIInstancer : GraphicCopy
{
    public Graphic? source;

    protected override Graphic? Original => source;
}
