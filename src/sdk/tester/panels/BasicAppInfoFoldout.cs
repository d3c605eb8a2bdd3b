/*
 * Lists facts about the device, the app and the build, each read once when the panel is filled.
 */
using Pelagon.ApplicationMetadata;
using Pelagon.Engine;

namespace Pelagon.TesterGUI;

public sealed class BasicAppInfoFoldout : ITesterGUIFoldout
{
    public string Name => "Basic App Info";

    public void FillContent(IElementFactory factory)
    {
        factory.AddLabel($"Region: {SystemLocaleProvider.Region}");
        factory.AddLabel($"System language: {SystemLocaleProvider.Language}");
        factory.AddLabel($"Platform: {Device.Platform}");
        factory.AddLabel($"Company name: {Device.Company}");
        factory.AddCopiableValue("Product Name", Device.AppName);
        factory.AddCopiableValue("Engine Version", typeof(Device).Assembly.GetName().Version?.ToString(3));
        factory.AddCopiableValue("Operating system", Device.System);
        // The compiler gives each distinct build of a module its own id, so this tells apart
        // builds with the same version number. It is shown as 32 hex digits without dashes.
        factory.AddCopiableValue("Build id", typeof(Core).Module.ModuleVersionId.ToString("N"));
        factory.AddCopiableValue("Version:", Device.Version);
        factory.AddCopiableValue("Persistent Data Path", Application.PersistentDataPath);
        factory.AddCopiableValue("Console log path", null);
    }
}
