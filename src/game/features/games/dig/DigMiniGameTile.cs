using Vexo.UI;

namespace Feature.DigMiniGame;

/// <summary>A tile that the player can dig up. It shows cracks while the game waits for the server's answer to the dig.</summary>
public sealed class DigMiniGameTile : VexoButton
{
    Animator _tileAnimator = null!;
    Image _tileImage = null!;
    Sprite[] _tileSprites = [];
    bool _isRevealed;

    public void Init(int row, int column, bool isRevealed, Action<int, int> onClick)
    {
        Name = $"Tile_{row}x{column}";
        _tileImage.Sprite = (row + column) % 2 == 0 ? _tileSprites[0] : _tileSprites[^1];
        AddListener(() => onClick(row, column));
        if (isRevealed)
            Reveal("Hidden");
    }

    public bool IsRevealed() => _isRevealed;

    public void SetBeingDug(bool state) => _tileAnimator.SetBool("Cracked", state);

    public void DestroyTile() => Reveal("Destroy");

    public void AutoDestroyTile() => Reveal("AutoDestroy");

    // Silent, because digging has its own sounds.
    public override void PlayClickSound() { }

    void Reveal(string trigger)
    {
        (_isRevealed, Interactable) = (true, false);
        _tileAnimator.SetTrigger(trigger);
    }
}
