using System.Runtime.Serialization;
using Newtonsoft.Json;
using Newtonsoft.Json.Converters;

namespace Vexo.Play;

/// <summary>What a record in the server's answer is about: a special, a match, a card pack or a mix.</summary>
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

/// <summary>One thing that happened in a step of a move, such as a match or a blast.</summary>
public sealed class GameFeaturesData
{
    /// <summary>The shape of a match as four digits: how many of its cells lie above, right of, below and left of its centre.</summary>
    public string? form;
    public GameFeatures gameFeature;
    public string? id;
    public GameFeatures reward;

    public List<int> loc { get; set; } = [];
    public List<int> locUI { get; set; } = [];
    public long value { get; set; }
    public SymbolsType relatedSymbol { get; set; } = SymbolsType.NONE;

    /// <summary>True once the board has used this record. Each record is used only once.</summary>
    public bool isInvoked { get; set; }
}
