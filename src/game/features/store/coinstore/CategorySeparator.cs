using System.Text.RegularExpressions;

namespace Feature.CoinStore;

/// <summary>The title above a section of the store.</summary>
public sealed partial class CategorySeparator : Component
{
    Label _categoryNameText = null!;

    /// <summary>
    /// Shows the name of a section. "CoinStore_SingleItems" becomes "Single Items". A name without an underscore isn't changed.
    /// </summary>
    public void SetCategoryName(string categoryName) =>
        _categoryNameText.Text = categoryName.Split('_', 2) is [_, var words] ? Capital().Replace(words, " $1").Trim() : categoryName;

    [GeneratedRegex("([A-Z])")]
    private static partial Regex Capital();
}
