namespace Vexo.App;

static class Builder
{
    /// <summary>Applies the change and returns the object, so that setters can be written as a chain.</summary>
    public static T With<T>(this T built, Action change) where T : class
    {
        change();
        return built;
    }
}
