/*
 * Describes why a request or a login failed, with a code that callers can compare.
 */
using Vexo.App;

namespace VexoCore.Providers.Login;

public class NetworkError(string? msg = null) : ConvertableObject
{
    public string? msg { get; set; } = msg;
    public NetworkErrorType code { get; set; }

    public override string ToString() => $"{code}-error";
}

/// <summary>
/// HTTP statuses are cast to this type, so a status without a member, such as 503, stays a bare
/// number.
/// </summary>
public enum NetworkErrorType
{
    MissingDeviceGuid = 1,
    UserHasTwoProfiles = 3,
    FacebookLoginFailed = 10,
    GoogleLoginFailed = 11,
    ErrorNotFound = 404,
    InternalServerError = 500,
    DeprecatedAppVersion = 555,
    LocalUserNotFound = 556,
    AppleLoginFailed = 999,
}
