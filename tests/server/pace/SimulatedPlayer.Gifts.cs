/*
 * Claims what the simulated player is owed between moves. CollectDailyGifts runs in each sitting
 * and again when an island is finished after the tutorial, while CollectWhatIsDue follows each
 * move of Sit's loop and returns the state that tells whether moves are left. Requests go through
 * Try, where a refusal is an ordinary answer that costs no time, or through Do, where it throws.
 * Both move the shared clock, so what is claimed here also lengthens the sitting.
 */
using Gemtide.Server;

namespace Gemtide.Testing;

// The player tries to collect everything. The server refuses what isn't due.
sealed partial class SimulatedPlayer
{
    void CollectDailyGifts()
    {
        Try(ShowSeconds, "retention/collect_rewards");
        Try(ShowSeconds, "party_time/collect_party_time_prize", new { collectIndex = 0 });
        // The state is read again before each spin, so spins won meanwhile are used too. Do throws
        // on a refusal, which Try would turn into an endless loop.
        while (Player.State<WheelState>().Spins > 0)
            Do(ShowSeconds, "rainbow_wheel/spin_wheel");
        TakeFreeOffers();
        MeetFriends();
        WakeTumbo();
        Dig();
    }

    void TakeFreeOffers()
    {
        foreach (var prize in _content.Numbers<StoreNumbers>("store").FreePrizes.Where(IsFree))
            Try(PopupSeconds, "vexo_store/collect_free_prizes", new { freePrizeId = prize.Id });

        var endless = _content.Numbers<EndlessNumbers>("endless-sale");
        if (IsFree(endless.Stages[Player.State<EndlessSaleState>().Stage]))
            Try(PopupSeconds, "popup/collect_endless_stage", new { endlessSalesId = endless.Id });

        _server.Ask("popup/get_sales", new { saleTrigger = nameof(SaleTrigger.loginPopups) });
        foreach (var sale in _content.Numbers<SalesNumbers>("sales").Sales.Where(sale => sale.Options.Any(IsFree)))
        {
            var saleOptionIndex = Array.FindIndex(sale.Options, IsFree);
            Try(PopupSeconds, "popup/collect_sale_option", new { saleId = sale.Id, saleOptionIndex });
        }

        static bool IsFree(Offer offer) => offer is { Product: null, Advert: false };
    }

    // The player invites one friend a day.
    void MeetFriends()
    {
        var friends = Player.State<FriendsState>();
        friends.Requests.ForEach(friendUserId => Try(0, "player/accept_friend_request", new { friendUserId }));
        friends.Perks.ForEach(perk => Do(PopupSeconds, "social/read_message", new { _id = perk.Id }));
        Try(PopupSeconds, "player/collect_friends_final_reward");
        // On day 3, one invited friend and one link make 2, so one more link is created. Once the
        // sum reaches the day, further calls that day create none.
        if (friends.Invited.Count + friends.Links.Count < Current.Day)
            Do(0, "coupon/create_friend_invite_coupon");
    }

    // The eighth stop hits the first light again, which wakes Tumbo and ends the game.
    void WakeTumbo()
    {
        for (var stop = 0; stop < 8; stop++)
            Try(BuildSeconds, "tumbo/click_tumbo", new { clickIndex = stop % 7 });
        Try(PopupSeconds, "tumbo/collect_tumbo_rewards");
    }

    // The player opens a tile that hides a find, then simply the first closed tile, and so on in turns. If the dig game ends meanwhile, the
    // server refuses the request.
    void Dig()
    {
        _server.Ask("dig/get_dig_data");
        while (Player.State<DigState>() is { PickAxes: > 0, Site: var site } && !site.IsCleared())
        {
            var buried = site.Finds.SelectMany(find => find.Cells());
            var any = Enumerable.Range(0, site.Size * site.Size).Select(tile => (Row: tile / site.Size, Column: tile % site.Size));
            // With an even number of dug tiles the cell comes from a find, with an odd one from
            // the whole site, row by row. First throws if none is closed, so an uncleared site
            // must still have a closed find cell.
            var (rowIndex, colIndex) = (site.Dug.Count % 2 == 0 ? buried : any).First(cell => !site.IsDug(cell.Row, cell.Column));
            if (Try(1, "dig/dig", new { rowIndex, colIndex }) is null)
                return;
            Try(ShowSeconds, "dig/complete_dig_stage");
        }
    }

    /// <returns>The player's state after everything has been collected.</returns>
    PlayerState CollectWhatIsDue()
    {
        var (player, before) = (Player, _clock.Now);
        // The pushes answered below come from the snapshot, so this must leave the snapshot's own
        // list filled. Clearing first keeps the pushes that the claims below cause for the next
        // call.
        if (player.Outbox.Count > 0)
            _server.ChangePlayer(heard => heard.Outbox.Clear());
        if (player.Claws.Count > 0)
            Try(PopupSeconds, "match_three_game/collect_claw");
        Raid(player);
        player.Outbox.ForEach(Answer);
        foreach (var result in player.State<TournamentState>().Results)
            Do(ShowSeconds, "challenges/collect_chase_tournaments_ranking_rewards", new { uniqID = result.Id });
        if (player.State<AlbumState>().Unopened.Count > 0)
            VisitAlbum();
        // If the clock stands still, no claim that takes time has succeeded, and the snapshot is
        // returned without another read. A refill takes no time either, so it has its own case,
        // which leads to a fresh read.
        if (player.NextRefill <= _clock.Now)
            Do(0, "match_three_game/update_moves");
        else if (_clock.Now == before)
            return player;
        return Player;
    }

    void Answer(Push push)
    {
        if (push.Name == "update_bar_challenges_data")
        {
            var task = Do(0, "challenges/get_current_bar_task")["tasksList"]![0]!;
            Try(PopupSeconds, "challenges/complete_bar_task", new { activityLogID = (string?)task["activityLogID"] });
        }
        if (push.Name == "update_chase_task_progress" && (bool)push.Data["isComplete"]!)
            Try(PopupSeconds, "challenges/complete_chase_task", new { activityLogID = (string?)push.Data["activityLogID"] });
        if (push.Name == "update_complete_task_chase_tournaments" && (bool)push.Data["isAvailablePrizeToCollect"]!)
            Try(PopupSeconds, "challenges/collect_chase_tournaments_rewards");
    }

    void VisitAlbum()
    {
        _clock.Now += TimeSpan.FromSeconds(ShowSeconds);
        // Without this, the next call of CollectWhatIsDue would find the packs unopened and visit
        // the album again.
        _server.ChangePlayer(player => player.State<AlbumState>().Unopened.Clear());
        _server.Ask("album/convert_all_duplicate_stamps_to_points");
        // Ids count from 1, so three collections are tried as 3, 2, 1.
        for (var collectionId = _content.Numbers<AlbumNumbers>("album").Collections.Length; collectionId > 0; collectionId--)
            Current.Collections += Try(ShowSeconds, "album/complete_collection", new { collectionId }) is null ? 0 : 1;
    }
}
