namespace Pelagon.Facebook;

/// <summary>An answer from the social network.</summary>
public class Result
{
    public string? Error { get; init; }
    public bool Cancelled { get; init; }
    public IReadOnlyDictionary<string, object?>? ResultDictionary { get; init; }
    public string? RawResult { get; init; }

    public override string ToString() => $"Result :: Error={Error}, Cancelled={Cancelled}\nRawResult:\n{RawResult}\n";
}

public sealed class LoginResult : Result
{
    const string Mask = "***";

    public bool IsLoggedIn { get; init; }
    public string? AuthenticationTokenString { get; init; }
    public string? UserId { get; init; }
    public string? AccessTokenString { get; init; }
    public DateTime ExpirationTime { get; init; }
    public IReadOnlyList<string> Permissions { get; init; } = [];

    // The tokens are hidden in the raw answer too, because this text is logged.
    public override string ToString() => $"LoginResult :: IsLoggedIn={IsLoggedIn}, AuthenticationTokenString={Mask}, UserId={UserId}, "
        + $"AccessTokenString={Mask}, ExpirationDate={ExpirationTime}\n"
        + Hide(AccessTokenString, Hide(AuthenticationTokenString, base.ToString()));

    static string Hide(string? token, string text) => string.IsNullOrEmpty(token) ? text : text.Replace(token, Mask);
}

public sealed class GraphApiResult : Result
{
    public IReadOnlyList<object?>? ResultList { get; init; }
    public Texture? Texture { get; init; }

    public override string ToString() => $"GraphApiResult :: HasTexture={Texture != null}\n{base.ToString()}";
}

public sealed class ShareResult : Result
{
    public string? PostId { get; init; }

    public override string ToString() => $"ShareResult :: PostId={PostId}\n{base.ToString()}";
}

public sealed class InviteResult : Result
{
    public string? RequestId { get; init; }
    public IReadOnlyList<string> Recipients { get; init; } = [];

    public override string ToString() =>
        $"InviteResult :: RequestId={RequestId}, Recipients={string.Join(", ", Recipients)}\n{base.ToString()}";
}
