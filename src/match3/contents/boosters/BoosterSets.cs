/*
 * Decides which boosters are offered, before a level or on a field. FieldBooster.FillBoosterLists
 * passes the stored boosters through the field's set, and fills nothing if there is no set. A set
 * either accepts everything or compares IDs with a list, which SetupVariable takes from a
 * BoosterSetVariable.
 */
namespace ZMatchThree.Core;

/// <summary>Which boosters are offered before a level.</summary>
public abstract class LevelBoosterSetBase : LevelScriptExtension
{
    public abstract bool Filter(LevelBooster booster);
}

public sealed class LevelBoosterSetAll : LevelBoosterSetBase
{
    public override bool Filter(LevelBooster booster) => true;
}

public sealed class LevelBoosterSet : LevelBoosterSetBase
{
    public string[] boosterIDs = [];

    /// <summary>
    /// With the default empty list, no booster passes.
    /// </summary>
    public override bool Filter(LevelBooster booster) => boosterIDs.Contains(booster.ID);

    public override IEnumerable<Type> GetVariblesTypes() => base.GetVariblesTypes().Append(typeof(BoosterSetVariable));

    /// <summary>
    /// A variable of another type leaves the IDs as they are. ToArray makes a copy, so later
    /// changes to the variable's list don't reach the set.
    /// </summary>
    public override void SetupVariable(ContentInfoVariable variable) =>
        boosterIDs = (variable as BoosterSetVariable)?.IDs.ToArray() ?? boosterIDs;
}

/// <summary>Which boosters can be used on a field.</summary>
public abstract class FieldBoosterSetBase : LevelExtension
{
    public abstract bool Filter(FieldBooster booster);
}

public sealed class FieldBoosterSetAll : FieldBoosterSetBase
{
    public override bool Filter(FieldBooster booster) => true;
}

public sealed class FieldBoosterSet : FieldBoosterSetBase
{
    public string[] boosterIDs = [];

    public override bool Filter(FieldBooster booster) => boosterIDs.Contains(booster.ID);

    public override IEnumerable<Type> GetVariblesTypes() => base.GetVariblesTypes().Append(typeof(BoosterSetVariable));

    public override void SetupVariable(ContentInfoVariable variable) =>
        boosterIDs = (variable as BoosterSetVariable)?.IDs.ToArray() ?? boosterIDs;
}

public sealed class BoosterSetVariable : ContentInfoVariable
{
    public List<string> IDs = [];

    public override void Serialize(Writer writer) => writer.Write("set", IDs);

    /// <summary>
    /// Null entries are dropped on reading, so the filters compare real strings only.
    /// </summary>
    public override void Deserialize(Reader reader) => IDs = [.. reader.ReadCollection<string>("set").NotNull()];
}
