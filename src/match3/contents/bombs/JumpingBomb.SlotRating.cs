namespace ZMatchThree.Core;

public partial class JumpingBomb
{
    /// <summary>
    /// Rates how much a hit on each cell would help the player. All jumps on a field share one rating, so that no two aim at the same cell.
    /// </summary>
    public sealed class SlotRating : GameEntity, ISlotRatingProvider
    {
        const int Pointless = -9999;

        readonly Dictionary<Slot, int> rating = [];
        readonly HashSet<Slot> busySlots = [];
        LevelEvents events = null!;
        int lastMatchDate = -1;

        public static SlotRating CreateOrFind(LiveContext context)
        {
            if (context.Get<SlotRating>() is not { } found)
                context.Add(found = new SlotRating());
            return found;
        }

        public override void Initialize()
        {
            events = context.GetArgument<LevelEvents>()!;
            events.onStartDestroying += OnStartDestroying;
        }

        public override void OnKill() => events.onStartDestroying -= OnStartDestroying;

        public void Refresh()
        {
            if (context.Get<LevelGameplay>() is not { } gameplay)
                return;

            lastMatchDate = gameplay.matchDate;
            rating.Clear();
            var providers = context.GetAll<ISlotRatingProvider>().ToArray();
            foreach (var slot in gameplay.slots.all.Values)
                rating[slot] = providers.Sum(provider => provider.RateSlot(slot));
        }

        // A content that is being destroyed is no target: it would be gone before the bomb lands.
        public int RateSlot(Slot slot) => slot.GetCurrentContent() switch
        {
            null or JumpingBomb or { destroying: true } => Pointless,
            { } content when content.birthDate >= lastMatchDate || !content.CanBeHit(null) => Pointless,
            BombChipBase => 1,
            _ => 0,
        };

        public bool IsBusy(Slot slot) => busySlots.Contains(slot);

        public void SetBusy(Slot? slot, bool isBusy)
        {
            if (slot is not null)
                _ = isBusy ? busySlots.Add(slot) : busySlots.Remove(slot);
        }

        public IEnumerable<Slot> GetTopRated() =>
            rating.Keys.Where(slot => !IsBusy(slot)).GroupBy(slot => rating[slot]).MaxBy(equals => equals.Key)?.AsEnumerable() ?? [];

        public bool TryToRate(Slot slot, out int rating) => this.rating.TryGetValue(slot, out rating);

        void OnStartDestroying(SlotContent content, HitContext? hit)
        {
            foreach (var slot in content.slotModule.Slots())
                rating.Remove(slot);
        }
    }
}
