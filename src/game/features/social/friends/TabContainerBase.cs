namespace Feature.FriendsAndPerk;

/// <summary>The list that belongs to a tab. Its rows are kept up to date, also while another tab is open.</summary>
public abstract class TabContainerBase : Component
{
    const float FADE_TIME = 0.3f;

    protected Transform _rowsContainer = null!;
    protected SceneObject _emptyListText = null!;

    CanvasGroup _parentScrollView = null!;
    Tween? _fade;

    protected static FriendsAndPerksService Service => FriendsAndPerksService.Instance;

    /// <summary>Whether the friends popup should open with this list.</summary>
    public virtual bool HasNews => false;

    public abstract void InitTab();

    public void OpenTab()
    {
        _fade?.Kill();
        _parentScrollView.Object.SetActive(true);
        _parentScrollView.Alpha = 0;
        _fade = _parentScrollView.TweenAlpha(1, FADE_TIME);
    }

    // The list disappears at once. If it faded out over the next tab's list, its rows would still take taps.
    public void HideTab() => _parentScrollView.Object.SetActive(false);

    /// <summary>Updates the rows: removes rows whose record is gone and adds new ones at the end. All other rows stay unchanged.</summary>
    protected void Follow<TKey, TRecord, TRow>(
        Dictionary<TKey, TRow> rows, List<TRecord> records, Func<TRecord, TKey> keyOf, TRow template, Action<TRow, TRecord> fill)
        where TKey : notnull where TRow : FriendRow
    {
        foreach (var gone in rows.Keys.Except(records.Select(keyOf)).ToList())
        {
            rows.Remove(gone, out var row);
            row!.Leave();
        }

        foreach (var record in records.Where(record => !rows.ContainsKey(keyOf(record))))
            fill(rows[keyOf(record)] = template.Instantiate(_rowsContainer), record);
    }
}
