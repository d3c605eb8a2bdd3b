using System.Text.RegularExpressions;

namespace Feature.CoinStore;

/// <summary>The title of a section.</summary>
public sealed partial class CategorySeparator : Component
{
    Label _categoryNameText = null!;

    /// <summary>"CoinStore_SingleItems" reads "Single Items"; a name without an underscore stands as it is.</summary>
    public void SetCategoryName(string categoryName) =>
        _categoryNameText.Text = categoryName.Split('_', 2) is [_, var words] ? Capital().Replace(words, " $1").Trim() : categoryName;

    [GeneratedRegex("([A-Z])")]
    private static partial Regex Capital();
}
