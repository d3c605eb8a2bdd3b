/*
 * Adds a button to the Ads tab that shows the Pelagon tester window, if its service is found.
 */
using Pelagon.TesterGUI;
using Category = System.ComponentModel.CategoryAttribute;

namespace Vexo.App;

public sealed partial class DevOptions
{
    [Category("Ads")] public void ShowTarvokDebugger() => Pelagon.Core.GetService<TesterGUIService>()?.Show();
}
