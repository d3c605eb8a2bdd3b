namespace Feature.FriendsAndPerk;

/// <summary>A list under a tab. Its rows follow the service's records, also while another tab is open.</summary>
public abstract class TabContainerBase : Component
{
    const float FADE_TIME = 0.3f;

    protected Transform _rowsContainer = null!;
    protected SceneObject _emptyListText = null!;

    CanvasGroup _parentScrollView = null!;
    Tween? _fade;

    protected static FriendsAndPerksService Service => FriendsAndPerksService.Instance;

    /// <summary>Something waits for the player here: the tab bar marks this tab.</summary>
    public virtual bool HasNews => false;

    public abstract void InitTab();

    public void OpenTab()
    {
        _fade?.Kill();
        _parentScrollView.Object.SetActive(true);
        _parentScrollView.Alpha = 0;
        _fade = _parentScrollView.TweenAlpha(1, FADE_TIME);
    }

    // At once: rows that fade out over the new ones would still take their taps.
    public void HideTab() => _parentScrollView.Object.SetActive(false);

    /// <summary>Rows whose record is gone leave; new records get a row at the end; all others stay as they are.</summary>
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
