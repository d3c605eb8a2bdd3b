/*
 * Each win reported by MatchManager creates its own burst, which starts at the match and is later
 * pulled to the coin counter. The first coin to land hands the whole amount to CoinBalanceUIView,
 * and the burst is destroyed when its particle lifetime ends.
 */
using Vexo.App;

namespace Vexo.Play;

/// <summary>Lets coins fly to the coin counter from every match and blast. When they land, the counter adds the amount.</summary>
public sealed class CoinsParticlesEmitter : Component
{
    GenericCollectItem _coinsParticleObject = null!;
    float _magnetActivationDelay;

    protected override void OnEnabled()
    {
        // Bursts are children of this transform, so this clears any left from an earlier time.
        Utils.DestroyChildren(Transform);
        MatchManager.OnCoinsWonEvent += OnMoveSuccessEventHandler;
    }

    protected override void OnDisabled() => MatchManager.OnCoinsWonEvent -= OnMoveSuccessEventHandler;

    void OnMoveSuccessEventHandler(Vector3 position, long amount)
    {
        var burst = _coinsParticleObject.Instantiate(Transform);
        burst.SetParticlesPosition(position);
        burst.SetParticlesMagnetPosition(CoinBalanceUIView.CoinTransform);
        burst.Landed.Add(Count);
        Jobs.After(_magnetActivationDelay, burst.StartParticlesMagnet, burst.Object);
        Jobs.After(burst.GetParticleLifeTime(), burst.Object.Destroy, burst.Object);

        // Runs for each landing coin but counts once: with an amount of 500, the first coin adds
        // 500 and zeroes the captured variable, so later coins return early.
        void Count()
        {
            if (amount == 0)
                return;

            CoinBalanceUIView.Instance.CountLandedCoins(amount);
            SoundManager.PlaySound("CoinsCollectEffect");
            amount = 0;
        }
    }
}
