/*
 * Builds the analytics events for what the player sees and presses in the first tutorial. Callers
 * such as the slides pass one of the constants and, if they like, a number. Impression and Click
 * wrap these in a command, and both end in Send, which alone decides whether the command is
 * executed.
 */
using Vexo.Analytics;
using Vexo.Services.Tutorial;

namespace Feature.FTUE;

/// <summary>
/// Sends the analytics events of the first tutorial. Outside of that tutorial it sends nothing, so callers needn't check.
/// </summary>
public static class FTUEClientEvents
{
    /// <summary>
    /// These strings are sent as they stand, so changing one changes the event's name in the
    /// collected data.
    /// </summary>
    public const string ATTACK = "attack";
    public const string ATTACK_SUMMARY = "attack_summary";
    public const string BUILD = "build";
    public const string THREE_MATCH = "three_match";
    public const string EXTRACT_ATTACK_CARD = "extract_attack_card";
    public const string EXTRACT_SHIELD_CARD = "extract_shield_card";
    public const string EXTRACT_STEAL_CARD = "extract_steal_card";
    public const string STEAL = "steal";
    public const string STEAL_SUMMARY = "steal_summary";
    public const string OUT_OF_MOVES = "out_of_moves";
    public const string ISLAND_COMPLETED = "island_completed";
    public const string ROCKET_CREATION = "rocket_creation";
    public const string ROCKET_ACTIVATION = "rocket_activation";
    public const string BOMB_CREATION = "bomb_creation";
    public const string BOMB_ACTIVATION = "bomb_activation";
    public const string RAINBOW_CREATION = "rainbow_creation";
    public const string RAINBOW_ACTIVATION = "rainbow_activation";
    public const string MOVE = "move";
    public const string LIVE_OPS_BAR_POPUP = "liveoops_bar_popup";
    public const string COLLECT_PRIZE_CHEST = "collect_prize_chest";
    public const string ISLANDS_MAP = "islands_map";
    public const string OUT_OF_COINS = "out_of_coins";
    public const string BUILDING_IMPROVE = "building_improve";
    public const string ATTACK_TARGET = "attack_target";
    public const string FORWARD = "forward";
    public const string MANUAL_MOVE = "manual_move";

    public static void Impression(string name, int? value = null) => Send(new(name, EventType.impression), value);

    /// <summary>
    /// The name says where the player was, subName what they pressed, as in Click(OUT_OF_MOVES,
    /// FORWARD, 12).
    /// </summary>
    public static void Click(string name, string? subName, int? value = null) => Send(new(name, subName, EventType.click), value);

    static void Send(SendFTUEClientEventCommand command, int? value)
    {
        // The check is made at the moment of sending, so a last event must be sent before the
        // tutorial is disabled. Only null leaves the value out; 0 is sent.
        if (TutorialService.IsFtueRunning)
            (value is { } number ? command.WithValue(number) : command).Execute();
    }
}
