using Vexo.Play;
using ZMatchThree.Core;

namespace Gemtide.Play.Tests;

public class FieldTests
{
    [Fact]
    public void Shows() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.Pass(2);
        game.Picture("field");
        Assert.Empty(game.Errors);
        Assert.True(MatchManager.Instance.GetField()!.gameplay.IsWaitingForPlayerTurn());
    });
}
