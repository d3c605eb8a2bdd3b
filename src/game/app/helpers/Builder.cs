namespace Vexo.App;

static class Builder
{
    /// <summary>Runs <paramref name="change"/> and returns <paramref name="built"/>, so that setters can be written as a chain.</summary>
    public static T With<T>(this T built, Action change) where T : class
    {
        change();
        return built;
    }
}
