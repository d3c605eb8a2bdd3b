/*
 * Plays the game at random, round by round, and stops at the first failure with a picture, the log
 * and the last steps. Play cuts the wanted clicks into rounds; PlayRound calls Act for each turn,
 * lets Mishaps strike in between and passes game time afterwards. Act chooses between the
 * tutorial, a swipe, a tap and a weighted choice of target, and the gestures record themselves
 * through Note. The game and one Random are shared with Mishaps, so one more draw changes the rest
 * of a run with the same seed.
 */
using Vexo.Play;
using Vexo.Services.Tutorial;
using Vexo.UI;
using Zentro;

namespace Gemtide.Testing;

/// <summary>
/// Clicks, drags and types on whatever is on the screen, without waiting, while one thing after the other goes wrong. After each round the
/// game must come back to the board, show the server's totals and accept a move.
/// </summary>
sealed partial class RestlessRobot
{
    const int StepsNamed = 40;

    static readonly string[] Texts =
    [
        "Ann", "Old Bo", "a@b.example", "", "   ", "<b><size=900>x", "'; --\"\\{0}", "Ünï 水 😀", "102", "-1",
        new('W', 90), "\r", "\e",
    ];

    readonly PlayedGame _game;
    readonly Random _random;
    readonly string _name;
    readonly Mishaps _mishaps;
    readonly Pupil _pupil;
    readonly List<string> _steps = [];
    readonly Dictionary<string, int> _uses = [];
    /// <summary>
    /// Only Tap sets this, so "again" repeats the last tap and not a drag, hold or swipe. Before
    /// the first tap it is (0, 0).
    /// </summary>
    Vector2 _lastPixel;
    double _zeal;

    public RestlessRobot(PlayedGame game, Random random, string name)
    {
        (_game, _random, _name) = (game, random, name);
        _mishaps = new Mishaps(game, random);
        _pupil = new Pupil(game);
    }

    /// <summary>The number of clicks, without those that only close what is open.</summary>
    public int Clicks { get; private set; }
    public int Checks { get; private set; }

    /// <summary>How many taps were made with each kind of popup in front.</summary>
    public Dictionary<string, int> Screens { get; } = [];

    /// <param name="endsTidily">Whether the last round ends with a check like the others. If not, it breaks off in the middle.</param>
    public void Play(int clicks, bool endsTidily)
    {
        try
        {
            _game.Step();
            while (Clicks < clicks)
            {
                // A round lasts 20 to 249 clicks, cut at the total: at click 290 of 300, a draw of
                // 100 still ends it at 300.
                PlayRound(Math.Min(clicks, Clicks + _random.Next(20, 250)));
                if (Clicks < clicks || endsTidily)
                    Check();
                AssertLogIsClean();
                _game.Expect(_game.Errors);
                _game.ForgetRecords();
                _mishaps.Forget();
            }
        }
        catch (Exception failure)
        {
            var picture = _game.Picture($"restless-{_name}");
            File.WriteAllLines(Path.ChangeExtension(picture, "log"), _game.Log);
            throw new InvalidOperationException(
                $"{_name}, click {Clicks}: {failure.Message}\nSee {picture} and the log beside it. The last steps:\n"
                + string.Join('\n', _steps.TakeLast(StepsNamed)), failure);
        }
    }

    void PlayRound(int untilClick)
    {
        var (isStorm, mishapOdds, haste) = (_random.Next(2) == 0, _random.Pick([15, 40, 1000]), _random.Pick([0.3f, 1, 2]));
        _game.SecondsPerFrame = _random.Pick([1 / 30f, 0.06f, 0.1f, 0.1f]);
        _zeal = _random.Pick([0.2, 0.6, 0.95]);
        for (var idle = 0; Clicks < untilClick;)
        {
            // No new mishap strikes while the robot is idle, as it could prolong the standstill.
            // HealWhenDue still runs in those turns.
            if (_random.Next(mishapOdds) == 0 && idle == 0)
                Note(_mishaps.Strike(isStorm));
            idle = Act() ? 0 : idle + 1;
            if (idle > 1000)
                throw new TimeoutException("Nothing can be clicked any more.");

            // Squaring favours short pauses: with haste 1, a draw of 0.5 waits 0.25 seconds.
            _game.Pass(idle > 0 ? 0.3f : haste * MathF.Pow(_random.NextSingle(), 2));
            _mishaps.HealWhenDue();
        }
    }

    bool Act()
    {
        // A turn spent on the tutorial returns before Clicks is raised, so it doesn't use up the
        // round.
        if (TutorialService.IsFtueRunning && _random.Next(3) == 0)
        {
            Note($"follows the hand in step {Pupil.Step}");
            _pupil.Act();
            return true;
        }

        // The last branch below draws one target with a chance proportional to its Appeal, because
        // the largest log(draw) / weight wins. Of an unused button (1.15) and an unused way out
        // (0.345), the button wins about 77 times in 100.
        var targets = Target.All(_random);
        if (_random.NextDouble() < _zeal && IsBoardInReach)
            Swipe();
        else if (targets.Count == 0 && _random.Next(8) > 0)
            return false;
        else if (targets.Count == 0 || _random.Next(25) == 0)
            TapBlindly();
        else if (_random.Next(12) == 0)
            Tap(_lastPixel, "again");
        else
            Use(targets.MaxBy(target => Math.Log(_random.NextDouble()) / Appeal(target))!);
        Clicks++;
        return true;
    }

    // Prefers what was rarely used so far, and avoids buttons that close a screen: the robot should use a screen thoroughly before it
    // leaves.
    double Appeal(Target target) => (IsWayOut(target) ? 0.3 : 1) * (0.15 + 1.0 / (1 + _uses.GetValueOrDefault(target.Path)))
        * (target.Object.Get<Control>() is { IsInteractable: false } ? 0.1 : 1);

    void Use(Target target)
    {
        // One use lowers the weight in Appeal from 1.15 to 0.65, and many bring it near 0.15. It
        // never reaches zero, which the division in Act needs.
        _uses[target.Path] = _uses.GetValueOrDefault(target.Path) + 1;
        // One draw from 0 to 19 serves all branches. What can be dragged is dragged for 0 to 15
        // and otherwise tapped, so it is never held; other targets are dragged for 0 and held for
        // 1 and 2.
        var gesture = _random.Next(20);
        if (target.Object.Get<TextField>() is { } field)
        {
            var text = _random.Pick(Texts);
            Tap(target.Pixel, $"{target.Path} and types '{text.ReplaceLineEndings("\\r")}'");
            // Mostly the whole old text is deleted first, so "Ann" takes three backspaces. For 15
            // and above only one is sent and the rest stays in front of the new text.
            _game.Type(new string('\b', gesture < 15 ? field.Text.Length : 1) + text);
        }
        else if (gesture == 0 || (gesture < 16 && target.Object.Get<IDrag>() != null))
        {
            Note($"drags {target.Path}");
            _game.Drag(target.Pixel, AnyPixel(), frames: 3);
        }
        else if (gesture < 3)
        {
            Note($"holds {target.Path}");
            _game.Press(target.Pixel);
            _game.Pass(1.2f);
            _game.Release();
        }
        else
        {
            Tap(target.Pixel, target.Path);
        }
    }

    void Swipe()
    {
        // The last column is left out, so that the step to the right stays on the board. If that
        // step is 0, the swipe ends where it began.
        var from = new int2(_random.Next(Boards.Columns - 1), _random.Next(Boards.Rows));
        var to = from + new int2(_random.Next(2), 0);
        // Without a move on the board the pattern doesn't match and the random cells stay.
        if (_random.Next(4) > 0 && MatchManager.FindMovesByServer() is [var first, ..] best)
            (from, to) = (first.coordinate, best[^1].coordinate);
        Note($"swipes {from} to {to}");
        _game.Swap(from, to, _random.Next(4) == 0 ? Gesture.Taps : Gesture.Drag);
    }

    void TapBlindly()
    {
        var pixel = AnyPixel();
        Tap(pixel, $"blindly on {Target.Covering(pixel)?.Transform.Path}");
    }

    void Tap(Vector2 pixel, string what)
    {
        Note($"taps {what}");
        // Counted before the tap, which may close the popup. The popup under the pixel goes before
        // the current one, and with neither nothing is counted.
        if ((Target.Covering(pixel).GetInParent<PopupBase>() ?? PopupManager.Instance.CurrentPopup)?.GetType().Name is { } screen)
            Screens[screen] = Screens.GetValueOrDefault(screen) + 1;
        _game.Tap(_lastPixel = pixel);
    }

    Vector2 AnyPixel() => Screen.Size * new Vector2(_random.NextSingle(), _random.NextSingle());

    void Note(string step)
    {
        _steps.Add($"{Time.UnscaledNow,8:0.00} {step}");
        Log.Info($"Robot: {_steps[^1]}");
    }
}
