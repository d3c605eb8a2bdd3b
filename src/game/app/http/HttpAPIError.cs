using VexoCore.Providers.Login;

namespace Vexo.App;

public sealed class HttpAPIError : NetworkError
{
    /// <summary>True if the server answered with an error status. False if no answer came, or one that could not be read.</summary>
    public bool isHttpAPIError { get; set; }
    public string data { get; set; } = "";

    /// <summary>The error message of the parser, if the answer could not be read.</summary>
    public string engineError { get; set; } = "";

    public override string ToString() =>
        $"Code-{code}, Message-{msg}, Data-{data} {(engineError.Length > 0 ? "EngineError-" : "")}{engineError}";
}
