namespace ZMatchThree.Core;

/// <summary>
/// A level's variable that holds coordinates of cells. A level editor calls these methods when it moves or removes a cell.
/// </summary>
public interface IFieldSensitiveVariable
{
    void MoveSlot(int2 from, int2 to);

    void RemoveSlot(int2 from);
}
