namespace Pelagon.Data;

/// <summary>Two versions of stored data disagree. The receiver calls exactly one of the two actions.</summary>
public delegate void DataConflictDelegate(
    string dataContainerKey, PropertyTree currentContainer, PropertyTree alternativeContainer,
    Action useCurrentContainer, Action useAlternativeContainer);
