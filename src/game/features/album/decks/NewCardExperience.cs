using Vexo;
using Vexo.App;
using Vexo.UI;

namespace Feature.CollectionsAlbum;

/// <summary>Celebrates a card that is new to the player. The celebration ends by itself or by a tap.</summary>
public sealed class NewCardExperience : Component
{
    const int MostStars = 5;

    // The sounds for cards of one to five stars.
    static readonly string[] Fanfares = ["Praise_1", "Praise_1", "Praise_2", "Praise_3", "Praise_4"];

    Animator _animator = null!;
    CollectionCard _collectionCard = null!;
    string _fanfare = "";
    SceneObject _fiveStarsEffect = null!;
    VexoButton[] _skipButtons = [];
    Action? _finishCallback;

    public NewCardExperience WithFinishCallback(Action callback) => this.With(() => _finishCallback = callback);

    public void OpenNewCardExperience(CardData card)
    {
        _fiveStarsEffect.SetActive(card.stampType == MostStars);
        _fanfare = Fanfares[Math.Clamp(card.stampType, 1, MostStars) - 1];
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

    /// <summary>Called by the animation clip when the card turns face up.</summary>
    public void PlayFanfare() => SoundManager.PlaySound(_fanfare);
}
