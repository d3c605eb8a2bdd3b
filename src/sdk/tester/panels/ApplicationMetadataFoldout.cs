/*
 * Shows the app's store identifiers for copying. The first two values come from the device and the
 * metadata service, the last one straight from the configuration, so it doesn't depend on the
 * service.
 */
using Pelagon.ApplicationMetadata;

namespace Pelagon.TesterGUI;

public sealed class ApplicationMetadataFoldout : ITesterGUIFoldout
{
    public string Name => "Application Metadata";

    public void FillContent(IElementFactory factory)
    {
        factory.AddCopiableValue("App identifier", Device.AppId);
        // A missing service, a null identifier and an empty one all lead to the label below.
        if (Core.GetService<IApplicationMetadataService>()?.StoreApplicationIdentifier is { Length: > 0 } identifier)
            factory.AddCopiableValue("StoreApplicationIdentifier", identifier);
        else
            factory.AddLabel("StoreApplicationIdentifier: No metadata service or value not set");
        var node = Core.Config.GetConfigNode<ApplicationMetadataConfigNode>(ApplicationMetadataConfigNode.ConfigKey);
        factory.AddCopiableValue("AppStore Id (meta)", node.appStoreId == "" ? null : node.appStoreId);
    }
}
