using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;

namespace Vexo;

public static class Registration
{
    /// <summary>Lets templates and stored files refer to the game's types by name.</summary>
    [ModuleInitializer]
    [SuppressMessage("Usage", "CA2255", Justification = "The game, the packer and the tests all need it before their first call.")]
    public static void RegisterTypes()
    {
        Types.Register(typeof(GameEntity).Assembly);
        Types.Register(typeof(ZMatchThree.Core.Field).Assembly);
        Types.Register(typeof(Pelagon.Core).Assembly);
        Types.Register(typeof(Registration).Assembly);
    }
}
