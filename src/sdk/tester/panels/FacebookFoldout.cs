/*
 * Lets testers start the Facebook SDK, log in and log out, with the results written to the engine
 * log. The service is looked up once, when the panel is filled, and all buttons share it.
 */
using Pelagon.TesterGUI;

namespace Pelagon.Facebook;

public sealed class FacebookFoldout : ITesterGUIFoldout
{
    public string Name => "Facebook";

    public void FillContent(IElementFactory factory)
    {
        var service = Core.GetService<IFacebookService>();
        factory.AddSubFoldout("Initialize").Add(factory.GetButton("Initialize", () => service?.InitializeSdk()));
        var login = factory.AddSubFoldout("Login");
        // Without a service the text after the colons is empty; the other buttons then do nothing.
        login.Add(factory.GetButton("Is Login In", () => EngineLog.Info($"FACEBOOK LOGGED IN? :: {service?.IsLoggedIn}")));
        login.Add(factory.GetButton("Login", () => service?.FacebookLogin([], Report)));
        login.Add(factory.GetButton("Logout", () => service?.FacebookLogout()));
    }

    // Leaves out the tokens, and the raw answer, which contains them too.
    static void Report(LoginResult result) => EngineLog.Info($"FACEBOOK LOGGED IN? :: {result.IsLoggedIn} whole result "
        + $"UserId={result.UserId}, Cancelled={result.Cancelled}, Error={result.Error}");
}
