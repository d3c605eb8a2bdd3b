namespace Vexo.App;

static class Builder
{
    /// <summary>The body of a chained setter.</summary>
    public static T With<T>(this T built, Action change) where T : class
    {
        change();
        return built;
    }
}
