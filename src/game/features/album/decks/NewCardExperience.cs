using Vexo;
using Vexo.App;
using Vexo.UI;

namespace Feature.CollectionsAlbum;

/// <summary>A card found for the first time, alone on the screen. It ends by itself or by a tap.</summary>
public sealed class NewCardExperience : Component
{
    const int MostStars = 5;

    Animator _animator = null!;
    CollectionCard _collectionCard = null!;
    SceneObject _fiveStarsEffect = null!;
    VexoButton[] _skipButtons = [];
    Action? _finishCallback;

    public NewCardExperience WithFinishCallback(Action callback) => this.With(() => _finishCallback = callback);

    public void OpenNewCardExperience(CardData card)
    {
        _fiveStarsEffect.SetActive(card.stampType == MostStars);
        _collectionCard.Initialize(card);
        Jobs.After(_animator.GetAnimationDuration("NewCardExperience_CutScene"), Finish, this);
        Array.ForEach(_skipButtons, button => button.AddListener(Finish));

        void Finish()
        {
            if (!IsActiveAndEnabled)
                return;

            Object.SetActive(false);
            Object.Destroy();
            _finishCallback?.Invoke();
        }
    }

    /// <summary>Called by the clip, as the card shows its face.</summary>
    public void PlayFanfare() => SoundManager.PlaySound(_fiveStarsEffect.ActiveSelf ? "Praise_4" : "Praise_2");
}
