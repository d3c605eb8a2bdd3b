namespace Gemtide.Server.Rules;

/// <summary>The rules of the board, from rules/board.json. The build also writes them into the client's content.</summary>
public sealed record BoardRules(
    int Columns,
    int Rows,
    int Colors,
    SpecialRule[] Specials,
    Combination[] Combinations,
    MixRule[] Mixes,
    Recipe[] Recipes) : IChecked
{
    public void Check(NumberCheck check)
    {
        // A new board must have no lines. With only two colours, there could be a cell where either colour makes a line.
        check.That(Colors is >= 3 and <= (int)Symbol.Purple, "colors: must be 3, 4 or 5.");
        check.Unique(Specials.Select((rule, index) => ($"specials[{index}].symbol", rule.Symbol)));
        check.Unique(Recipes.Select((recipe, index) =>
            ($"recipes[{index}]", string.Join(" and ", new[] { recipe.First, recipe.Second }.Order()))));
        foreach (var (index, combination) in Combinations.Index())
            check.That(Array.Exists(Specials, rule => rule.Id == combination.Bomb),
                $"combinations[{index}].bomb: there is no special \"{combination.Bomb}\".");
        foreach (var (index, rule) in Specials.Index())
            check.That(
                Chip.Of(rule.Symbol).IsSpecial && KindOf(rule.Symbol) != null
                    && Specials.Take(index + 1).All(other => KindOf(rule.Symbol, other.Symbol) != null),
                $"specials[{index}].symbol: Chip.IsSpecial needs {rule.Symbol}, and FeatureKind needs {rule.Symbol} "
                    + "and its mix with every special, called like LineToBomb.");
        foreach (var (first, second) in Specials.SelectMany((one, index) => Specials.Skip(index).Select(other => (one.Id, other.Id))))
            check.That(MixOf(first, second) != null, $"recipes: nothing comes of {first} and {second}.");
    }

    /// <summary>Whether these rows have the board's size, hold only valid chips and allow a move.</summary>
    public bool IsPlayable(int[][] rows) =>
        rows.Length == Rows
        && rows.All(row => row.Length == Columns && row.All(id => new Chip(id).IsValid))
        && Board.FromRows(rows).LegalMoves().Any();

    /// <summary>Whether the symbol is a colour that never falls on this board.</summary>
    internal bool Lacks(Symbol symbol) => Chip.Of(symbol).IsColor && (int)symbol > Colors;

    internal Hit HitOf(Symbol special) => RuleOf(special).Hit;

    internal Hit HitOf(Symbol first, Symbol second) =>
        MixOf(RuleOf(first).Id, RuleOf(second).Id)?.Hit ?? throw new InvalidDataException($"No mix for {first} and {second}.");

    /// <summary>The member of FeatureKind that is named like the special, or null if there is none.</summary>
    internal static FeatureKind? KindOf(Symbol special) => Enum.TryParse<FeatureKind>($"{special}", out var kind) ? kind : null;

    /// <summary>
    /// The member of FeatureKind that is named after both specials, in either order, such as LineToBomb. Line stands for a rocket of either
    /// direction.
    /// </summary>
    internal static FeatureKind? KindOf(Symbol first, Symbol second)
    {
        return Enum.TryParse<FeatureKind>($"{Name(first)}To{Name(second)}", out var kind)
            || Enum.TryParse($"{Name(second)}To{Name(first)}", out kind) ? kind : null;

        static string Name(Symbol special) => special is Symbol.LineHorizontal or Symbol.LineVertical ? "Line" : $"{special}";
    }

    internal Symbol EarnedBy(Form form)
    {
        foreach (var combination in Combinations)
        {
            if (combination.Fits(form))
                return RuleOf(combination.Bomb).Symbol;
        }
        return Symbol.None;
    }

    MixRule? MixOf(string first, string second)
    {
        var recipe = Array.Find(Recipes, recipe =>
            (recipe.First, recipe.Second) == (first, second) || (recipe.Second, recipe.First) == (first, second));
        return Array.Find(Mixes, mix => mix.Id == recipe?.Mix);
    }

    SpecialRule RuleOf(Symbol special) =>
        Array.Find(Specials, rule => rule.Symbol == special) ?? throw new InvalidDataException($"No special for {special}.");

    SpecialRule RuleOf(string id) =>
        Array.Find(Specials, rule => rule.Id == id) ?? throw new InvalidDataException($"No special named {id}.");
}

public sealed record SpecialRule(string Id, Symbol Symbol, Hit Hit);

public sealed record MixRule(string Id, Hit Hit);

public sealed record Recipe(string First, string Second, string Mix);

public sealed record Combination(string Bomb, Shape Ctype, int Count)
{
    internal bool Fits(Form form) => form.Size >= Count && Ctype switch
    {
        Shape.Horizontal => form.HasRow,
        Shape.Vertical => form.HasColumn,
        Shape.Cross => form.HasRow && form.HasColumn,
        Shape.SingleLine => form.HasRow != form.HasColumn,
        _ => true,
    };
}

public enum Shape { Lined, Horizontal, Vertical, Cross, SingleLine }

/// <summary>
/// The cells that are hit by a special chip or by a mix of two. <c>Side</c> is a sum of directions: 1 is right, 2 left, 4 up and 8 down.
/// </summary>
public sealed record Hit(HitKind Kind, int Distance = 0, DistanceType DistanceType = DistanceType.Eight, int Side = 0, int Offset = 0);

public enum HitKind { Area, Lines, Color }

public enum DistanceType { Four, Eight }
