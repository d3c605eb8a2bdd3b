using Vexo.UI;
using Zentro.Services;

namespace VexoCore.Providers.Login;

/// <summary>Signing in or out can lead to another game than the one that was just played. Nobody gets there unasked.</summary>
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
