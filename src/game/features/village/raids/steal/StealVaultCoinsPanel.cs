using Vexo;
using Vexo.App;

namespace Feature.Location;

/// <summary>One of the vault's three prizes. The player wins it when all its places are filled with gems.</summary>
public sealed class StealVaultCoinsPanel : Component
{
    const string _className = nameof(StealVaultCoinsPanel);

    Label _coinsText = null!;
    List<Animator> _itemList = [];
    int _collectIndex;

    public void SetAmount(long coinsAmount) => _coinsText.Text = coinsAmount.ToShortAmount();

    public void CollectPrize()
    {
        if (_itemList.Count == 0)
            VexoLog.LogError($"{_className} - The list of items is null or empty");
        else if (_collectIndex == _itemList.Count)
            VexoLog.LogError($"{_className} - You can't collect more targets then the maximum.");
        else
            _itemList[_collectIndex++].SetTrigger("Start");
    }
}
