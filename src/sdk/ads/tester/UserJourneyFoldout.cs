/*
 * Shows the attribution service's unique device ID as the user ID for copying, and stays empty
 * without that service.
 */
using Pelagon.Attribution;
using Pelagon.TesterGUI;

namespace Pelagon.Advertisements.UserJourney;

public sealed class UserJourneyFoldout : ITesterGUIFoldout
{
    public string Name => "User Journey";

    public void FillContent(IElementFactory factory)
    {
        if (Core.GetService<IAttributionService>() is { } attribution)
            factory.AddCopiableValue("User Id", attribution.UniqueDeviceId);
    }
}
