namespace ZMatchThree.Core;

/// <summary>A variable that names cells by their coordinates, and so has to follow when the level's cells are edited.</summary>
public interface IFieldSensitiveVariable
{
    void MoveSlot(int2 from, int2 to);

    void RemoveSlot(int2 from);
}
