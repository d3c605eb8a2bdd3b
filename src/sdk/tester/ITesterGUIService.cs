namespace Pelagon.TesterGUI;

[ServiceIdentifyingType]
public interface ITesterGUIService : ICoreService
{
    void ShowFPSCounter();
    void HideFPSCounter();
}
