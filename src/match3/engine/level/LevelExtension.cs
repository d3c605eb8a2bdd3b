namespace ZMatchThree.Core;

/// <summary>A content that belongs to a whole field instead of a cell.</summary>
public abstract class LevelExtension : LevelContent
{
    public virtual bool IsUnique => true;

    public override Type GetContentBaseType() => typeof(LevelExtension);
}

/// <summary>A content that belongs to a level script, and stays when the script replaces the field by the next one.</summary>
public abstract class LevelScriptExtension : LevelContent
{
    public virtual bool IsUnique => true;

    public override Type GetContentBaseType() => typeof(LevelExtension);
}

public abstract class LevelSlotExtension : LevelExtension;
