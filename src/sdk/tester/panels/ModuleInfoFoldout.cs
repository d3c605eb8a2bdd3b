/*
 * Lists the core modules with their versions for copying, with spaces put around each slash in a
 * version.
 */
using Pelagon.TesterGUI;

namespace Pelagon.ModuleInfo.TesterGUI;

public sealed class ModuleInfoFoldout : ITesterGUIFoldout
{
    public string Name => "Core Module Versions";

    public void FillContent(IElementFactory factory)
    {
        foreach (var module in CoreModuleInfo.ModulesSorted)
            factory.AddCopiableValue(module.displayName, module.version.Replace("/", " /  "));
    }
}
