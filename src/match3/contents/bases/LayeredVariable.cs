/*
 * Holds a number of layers, 1 unless changed, and stores it under "layers".
 */
namespace ZMatchThree.Core;

public sealed class LayeredVariable : ContentInfoVariable
{
    public int count = 1;

    public override void Serialize(Writer writer) => writer.Write("layers", count);

    public override void Deserialize(Reader reader) => reader.Read("layers", ref count);
}
