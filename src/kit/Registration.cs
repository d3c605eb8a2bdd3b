/*
 * Registers this assembly with Types when its module is initialised, so no other code has to call
 * RegisterTypes.
 */
using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;

namespace Zentro;

static class Registration
{
    [ModuleInitializer]
    [SuppressMessage("Usage", "CA2255", Justification = "The kit reads its own types by name, whoever uses it.")]
    internal static void RegisterTypes() => Types.Register(typeof(Registration).Assembly);
}
