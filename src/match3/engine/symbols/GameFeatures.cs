using System.Runtime.Serialization;
using Newtonsoft.Json;
using Newtonsoft.Json.Converters;

namespace Vexo.Play;

/// <summary>What a record of a move stands for: a special, a match, a card pack or a mix.</summary>
[JsonConverter(typeof(StringEnumConverter))]
public enum GameFeatures
{
    [EnumMember(Value = "")]
    NONE,
    DiscoBall,
    LineVertical,
    LineHorizontal,
    Bomb,
    Match3,
    Match4,
    Match5,
    attack,
    shield,
    steal,
    freeMove,
    claw,
    BombToBomb,
    DiscoBallToDiscoBall,
    LineToLine,
    LineToBomb,
    LineToDiscoBall,
    BombToDiscoBall,
}

/// <summary>One thing that happened in a step of a cascade.</summary>
public sealed class GameFeaturesData
{
    /// <summary>A match's shape: four digits that count its cells above, right of, below and left of the centre.</summary>
    public string? form;
    public GameFeatures gameFeature;
    public string? id;
    public GameFeatures reward;

    public List<int> loc { get; set; } = [];
    public List<int> locUI { get; set; } = [];
    public long value { get; set; }
    public SymbolsType relatedSymbol { get; set; } = SymbolsType.NONE;

    /// <summary>Set by the content of the board that has claimed this record.</summary>
    public bool isInvoked { get; set; }
}
