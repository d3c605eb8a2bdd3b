/*
 * Adds the dig game's login data, from which DigMiniGameService builds its model.
 */
using Feature.DigMiniGame;

namespace Vexo.App;

public sealed partial class UserData
{
    public DigMiniGameLoginData? digData { get; set; }
}
