using Vexo.UI;
using Zentro.Services;

namespace VexoCore.Providers.Login;

/// <summary>
/// Warns the player that signing in or out would open another saved game than the one they have just played, and asks whether to go on.
/// </summary>
public sealed class OtherGameWindow : ServiceSheet
{
    const string Template = "services/OtherGameWindow";

    Label _sentenceText = null!;
    VexoButton _openButton = null!;
    VexoButton _stayButton = null!;

    public static OtherGameWindow Ask(string sentence, Action<bool> answer)
    {
        var window = Resources.Load<OtherGameWindow>(Template)!.Instantiate(null);
        window._sentenceText.Text = sentence;
        window._openButton.AddListener(() => window.Leave(() => answer(true)));
        window._stayButton.AddListener(() => window.Leave(() => answer(false)));
        return window;
    }
}
