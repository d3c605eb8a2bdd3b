namespace Pelagon.Data;

/// <summary>
/// Called when two versions of stored data differ. The receiver chooses a version by calling exactly one of the two actions.
/// </summary>
public delegate void DataConflictDelegate(
    string dataContainerKey, PropertyTree currentContainer, PropertyTree alternativeContainer,
    Action useCurrentContainer, Action useAlternativeContainer);
