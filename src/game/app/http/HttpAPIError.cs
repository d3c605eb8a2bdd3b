using VexoCore.Providers.Login;

namespace Vexo.App;

public sealed class HttpAPIError : NetworkError
{
    /// <summary>True for an error status, false where no answer arrived.</summary>
    public bool isHttpAPIError { get; set; }
    public string data { get; set; } = "";

    /// <summary>Why a successful answer could not be read.</summary>
    public string engineError { get; set; } = "";

    public override string ToString() =>
        $"Code-{code}, Message-{msg}, Data-{data} {(engineError.Length > 0 ? "EngineError-" : "")}{engineError}";
}
