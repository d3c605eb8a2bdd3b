/*
 * Holds the data that the two login requests send and that the first one gets back.
 */
using Vexo.Analytics;
using Vexo.App;

namespace VexoCore.Providers.Login;

/// <summary>
/// The names are stored in the settings and are part of the remembered accounts' keys, so renaming
/// a member loses them. NONE is the default and leads to a guest login.
/// </summary>
public enum LoginType { NONE, Guest, Facebook, Google, Apple }

public enum LoginCode { UserHaveLookup, Success, FailedUpdateUserLookupButUpdateUserDB, FailedUpdateUserDB }

public class LoginRequestData : ConvertableObject
{
    public string build => applicationInfo.build;
    public int deviceType => applicationInfo.deviceType;

    /// <summary>
    /// Two decimals keep quarter hours exact: 5 hours 45 minutes gives 5.75.
    /// </summary>
    internal static double HoursFromUtc => Math.Round(Clock.UtcOffset.TotalHours, 2);
}

public class GuestLoginData : LoginRequestData
{
    public MobileGuest mobileGuest { get; } = new();
}

public sealed class MobileGuest
{
    public string uid { get; set; } = GameManager.GetDeviceUniqueIdentifier();
    public double timezone => LoginRequestData.HoursFromUtc;
}

/// <summary>
/// Without an error text, the login goes on only if socket_guid parses as a Guid and managerAPI is
/// present.
/// </summary>
public sealed class InitLoginResponseData : ConvertableObject
{
    public string? socket_guid { get; set; }
    public long guid { get; set; }
    public ManagerAPI? managerAPI { get; set; }
    public bool isGuest { get; set; }
    public LoginCode code { get; set; }
}

public sealed class ManagerAPI
{
    public string? HTTP_PREFIX_ENGINE { get; set; }
    public string? SOCKET_PREFIX_ENGINE { get; set; }
}

public sealed class FinishLoginRequestData(LoginType kind) : ConvertableObject
{
    public string? mobileUID => null;
    public AdjustAttribution? adjustData { get; } = AdjustHelper.GetAdjustData();
    public string loginType => kind.ToString();
    public double timezone => LoginRequestData.HoursFromUtc;
}
