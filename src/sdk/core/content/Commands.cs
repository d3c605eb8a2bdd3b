namespace Pelagon;

// Content files can connect the methods below to events, such as the click of a button. A method does nothing if the service that it needs
// is missing.

public class SetPropertyParam<T>
{
    public string propertyKey = "";
    public T? propertyValue;
}

public sealed class SetStringPropertyParam : SetPropertyParam<string>;

public sealed class SetBoolPropertyParam : SetPropertyParam<bool>;

public sealed class LanguageParam
{
    public string language = "";
}

public static class DataCommands
{
    public static void SetStringProperty(SetStringPropertyParam param) => Set(param);

    public static void SetBoolProperty(SetBoolPropertyParam param) => Set(param);

    static void Set<T>(SetPropertyParam<T> param) => Core.Data?.GetProperty<T>(param.propertyKey).Value = param.propertyValue;
}

public static class LocalizationCommands
{
    public static void SetActiveLanguage(LanguageParam param) => Core.Localization?.SetActiveLanguage(param.language);
}

public static class LocaleCommands
{
    public static void SetActiveLanguage(LanguageParam param)
    {
        Log.Warning("LocaleCommands is obsolete and will be removed in the future. Use LocalizationCommands instead.");
        LocalizationCommands.SetActiveLanguage(param);
    }
}

public static class LogEvents
{
    public static void Info(string message) => Log.Info(message);

    public static void Warning(string message) => Log.Warning(message);

    public static void Error(string message) => Log.Error(message);
}
