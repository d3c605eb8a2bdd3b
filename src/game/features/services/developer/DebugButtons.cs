/*
 * Gives developers buttons that toggle the console, reset the board or ask the server for another
 * one. Each adds its listener in OnStart. The two board changers share ChangeBoardButton, which
 * posts a request through Utils.ChangeBoard; that resets the board once the server accepts.
 */
using Vexo.App;
using Vexo.Play;

namespace Vexo.UI;

public sealed class OpenDebuggerButton : VexoButton
{
    protected override void OnStart() => AddListener(DevConsole.Toggle);
}

public sealed class ResetBoardButton : VexoButton
{
    protected override void OnStart() => AddListener(() => MatchManager.Instance.BoardReset());
}

public abstract class ChangeBoardButton(string path, string answerName, Func<ConvertableObject> request) : VexoButton
{
    protected override void OnStart() => AddListener(() =>
    {
        // Blocks a second click while the request is under way. ChangeBoard calls the callback
        // before it checks for an error, so a refused request frees the button too.
        Interactable = false;
        Utils.ChangeBoard(path, request(), $"{GetType().Name}: Error '{answerName}'", () => Interactable = true);
    });
}

public sealed class RandomBoardButton()
    : ChangeBoardButton(HttpAPICommands.RANDOM_SET_BOARD, "OnRandomBoardData", () => new EmptyRequest());

/// <summary>Sets a board with bombs, shields and claws for testing.</summary>
public sealed class SetBoardButton() : ChangeBoardButton(HttpAPICommands.SET_BOARD, "OnSetBoardData", TestBoard)
{
    const int Shield = 130001;
    const int Claw = 150001;

    /// <summary>
    /// Nine rows of seven; the shields fill a block four rows high and two columns wide.
    /// </summary>
    static MatchData.SetBoardData TestBoard() => new()
    {
        board =
        [
            [8, 1, 2, 2, 3, 3, 1],
            [8, 3, 4, 4, 1, 4, 2],
            [4, 2, 4, 2, 1, 4, 2],
            [1, 1, 2, 1, 2, Shield, Shield],
            [1, 1, 2, 2, 3, Shield, Shield],
            [2, 2, Claw, 1, 3, Shield, Shield],
            [1, 2, Claw, 3, 4, Shield, Shield],
            [3, 3, 4, 3, 1, 4, 1],
            [1, 1, 2, 2, 3, 3, 1],
        ],
    };
}
