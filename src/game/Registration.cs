using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;

namespace Vexo;

static class Registration
{
    /// <summary>Templates and stored files may name the game's types, whichever program has loaded it.</summary>
    [ModuleInitializer]
    [SuppressMessage("Usage", "CA2255", Justification = "The game, the packer and the tests all need it before their first call.")]
    internal static void RegisterTypes()
    {
        Types.Register(typeof(GameEntity).Assembly);
        Types.Register(typeof(Pelagon.Core).Assembly);
        Types.Register(typeof(Registration).Assembly);
    }
}
