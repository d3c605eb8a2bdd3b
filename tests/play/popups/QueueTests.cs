/*
 * Checks how PopupManager orders, shows and clears popups, and how the commands that feed it load,
 * share and fail. Request makes popups from a bare Probe template, so order and callbacks can be
 * tested without real views, and a Script passed as popup data makes a Probe throw at its start or
 * end. Fetch hands its data callbacks to the test, which delivers or refuses at a chosen moment.
 * Many tests collect callbacks in a list or counter, which reveals a missing call as well as a
 * double one.
 */
using Feature.FriendsAndPerk;
using Feature.Location.Progression;
using Providers.AssetsProviders.VexoProviders;
using Vexo.Services;
using Vexo.UI;
using static Vexo.Assets.GetAssetBundleCommand;
using static Vexo.UI.Popup;

namespace Gemtide.Play.Tests;

public sealed class QueueTests
{
    const AssetBundleType ChestBundle = AssetBundleType.Chest_Opening_Experience;

    static PopupManager Manager => PopupManager.Instance;

    [Fact]
    public void Popups_come_one_at_a_time_by_class_then_by_arrival() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.Expect("Already contains popup");
        List<string> story = [];
        var first = Request("first", story).WithDialogResponseBoolean(answer => story.Add($"answer {answer}"));
        Manager.ShowPopup(first);
        // The same popup is offered again. This must log an error and add nothing to the queue, so
        // "first" occurs once in the story.
        Manager.ShowPopup(first);
        // This one is queued before "second", "third" and "system" but must come last, while
        // "system", queued last, overtakes all that wait. Only "first" keeps its place, as it is
        // already shown.
        Manager.ShowPopup(Request("default", story).WithPopupType(PopupTypeEnum.Default));
        Manager.ShowPopup(Request("second", story));
        Manager.ShowPopup(Request("third", story));
        Manager.ShowPopup(Request("system", story).WithPopupType(PopupTypeEnum.System));
        // The answer is given while the popup is open, yet its callback must come after the
        // destroyed callback, hence "first" before "answer True" in the story.
        Manager.CurrentPopup!.SetPopupDialogBooleanResponse(true);

        // CurrentPopup is read again straight after ClosePopup. The next popup must have taken
        // over by then, or the loop would end early and the story would be too short.
        while (Manager.CurrentPopup is { } shown)
        {
            game.Step();
            Assert.Single(Scene.FindAll<Probe>(), probe => probe.IsActiveAndEnabled);
            shown.ClosePopup();
        }

        game.Step();
        Assert.Equal(["first", "answer True", "system", "second", "third", "default"], story);
        game.HasLogged("Already contains popup named -> first");
    });

    [Fact]
    public void The_queue_is_not_reported_as_idle_while_a_popup_is_shown() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.Expect("a broken listener");
        game.UntilBoard();
        var followUps = new Queue<Popup>([Request("follow-up")]);
        List<PopupManager.State> heard = [];
        // This listener subscribes first, and both things it does affect the one after it. It
        // shows a popup during the Idle report, so the later listener must not hear an Idle that
        // is no longer true. It also throws at every report, which must not keep the later
        // listener from hearing ShowingPopup.
        PopupManager.OnPopupManagerChangedStateEvent += state =>
        {
            if (state == PopupManager.State.Idle && followUps.TryDequeue(out var popup))
                Manager.ShowPopup(popup);
            throw new InvalidOperationException("a broken listener");
        };
        PopupManager.OnPopupManagerChangedStateEvent += heard.Add;

        Manager.ShowPopup(Request("first"));
        Manager.CurrentPopup!.ClosePopup();

        Assert.Equal("follow-up", Manager.CurrentPopup?.popupName);
        Assert.DoesNotContain(PopupManager.State.Idle, heard);
        Assert.Contains(PopupManager.State.ShowingPopup, heard);
        Assert.False(game.Gameplay.allowInteraction);
    });

    [Fact]
    public void The_second_click_of_a_double_click_does_not_close_what_the_first_has_opened() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.UntilBoard();
        var besideThePanel = new Vector2(4, 4);
        new OutOfCoinsPopupsFlowCommand().Execute();
        // ShowsPopup won't do here: it lets another 0.5 seconds pass, and the first tap would no
        // longer come right after the opening.
        game.Until(() => Manager.CurrentPopup != null);

        game.Tap(besideThePanel);
        game.Pass(0.5f);
        Assert.NotNull(Manager.CurrentPopup);

        game.Tap(besideThePanel);
        game.UntilNoPopup();
    });

    [Fact]
    public void A_popup_that_breaks_is_logged_calls_back_once_and_holds_up_nobody() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.Expect("a broken view", "no template", "Popups/Nothing", "missing a PopupBase");
        List<string> ended = [];
        Action broken = () => throw new InvalidOperationException("a broken view");
        // The holder keeps the others waiting until all six are queued. Once it closes, the
        // manager has to get past three popups that fail before it reaches the one that opens and
        // throws at its end.
        Popup[] popups =
        [
            Request("holder", ended),
            Request("no template", ended).WithPrefabResourcePath("Popups/Nothing"),
            Request("no view", ended).WithPrefabResourcePath("shared/popup"),
            Request("throws at its start", ended).WithData(new Script(AtInit: broken)),
            Request("throws at its end", ended).WithData(new Script(AtEnd: broken)),
            Request("taken away", ended),
        ];
        Array.ForEach(popups, Manager.ShowPopup);

        Manager.CurrentPopup!.ClosePopup();
        game.ShowsPopup("throws at its end");
        Manager.CurrentPopup!.ClosePopup();
        // The popup that is current now loses its object without a ClosePopup, so the manager has
        // to notice the loss by itself.
        Manager.CurrentPopup!.Object.Destroy();
        game.UntilNoPopup();

        // Both sides are sorted because only the number of calls matters here: a name that is
        // missing or occurs twice fails the test.
        Assert.Equal(popups.Select(popup => popup.PopupName).Order(), ended.Order());
        game.HasLogged("Prefab Object: no template", "Popups/Nothing", "missing a PopupBase", "a broken view");
    });

    [Fact]
    public void A_command_that_cannot_load_fails_once() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.Expect("could not find asset", "GetPopupCommand:", "Popups/Nothing");
        // The cases cover a missing name and a name without an asset, each with and without a
        // bundle.
        GetPopupCommand[] commands =
        [
            new GetPopupCommand(),
            new GetPopupCommand("Nothing"),
            new GetPopupCommand().WithAssetBundleType(ChestBundle),
            new GetPopupCommand("Nothing", ChestBundle),
            new GetPopupCommand("Nothing", AssetBundleType.Core_Assets),
        ];
        // Each command has its own counter, since a shared total of 5 could hide one that failed
        // twice and another that never did.
        var failures = new int[commands.Length];
        foreach (var (index, command) in commands.Index())
            command.WithAutoShowPopup().WithCommandFailedCallback(() => failures[index]++).Execute();
        game.Pass(2);

        Assert.All(failures, count => Assert.Equal(1, count));
        Assert.False(PopupManager.IsAnyPopupInQueue());
        Assert.False(AssetBundlesManager.Instance.IsAssetBundleLoaded(ChestBundle));
    });

    [Fact]
    public void Template_and_data_may_come_in_any_order_and_the_bundle_stays_while_it_is_needed() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        var chest = new ChestObject.ChestData(PrizeMessageService.CardDeckType.Blue);
        var (early, late, refused, failures) = (new Fetch(), new Fetch(), new Fetch(), 0);
        foreach (var fetch in new[] { early, refused, late })
            fetch.WithAutoShowPopup().WithCommandFailedCallback(() => failures++).Execute();

        // No time passes between Execute and this call, so the data can arrive before the
        // template.
        early.Deliver(chest);
        game.ShowsPopup(PopupsNames.CHEST_OPENING_EXPERIENCE_POPUP);
        refused.Refuse();
        // Data that follows a refusal must be ignored: one failure is counted, and the queue holds
        // just the popup of the early command.
        refused.Deliver(chest);
        Assert.Equal((1, 1), (failures, PopupManager.TotalPopupsCountInQueue()));
        Assert.True(AssetBundlesManager.Instance.IsAssetBundleLoaded(ChestBundle));

        Manager.CurrentPopup!.DestroyPopup();
        Assert.False(AssetBundlesManager.Instance.IsAssetBundleLoaded(ChestBundle));
        // The bundle went away with the first popup while this command still lacked its data. Its
        // popup must come up all the same.
        late.Deliver(chest);
        game.ShowsPopup(PopupsNames.CHEST_OPENING_EXPERIENCE_POPUP);
        Assert.Same(chest, Manager.CurrentPopup!.PopupData!.PopupData);
        Assert.Empty(game.Errors);
    });

    [Fact]
    public void Commands_for_the_same_popup_share_it_but_another_page_gets_its_own() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        var ends = 0;
        GetPopupCommand[] commands =
        [
            new ShowLocationsProgressionPopupCommand(),
            new ShowLocationsProgressionPopupCommand(),
            new ShowFriendsAndPerksPopupCommand(FriendsPopupType.InviteFriend),
            new ShowFriendsAndPerksPopupCommand(FriendsPopupType.FriendsAndPerks),
            new ShowFriendsAndPerksPopupCommand(FriendsPopupType.FriendsAndPerks),
        ];
        foreach (var command in commands)
            command.WithAutoShowPopup().WithEndedCallback(() => ends++).Execute();

        game.Pass(2);
        // Five commands give three popups: one for both location commands, one for InviteFriend
        // and one for both FriendsAndPerks commands. Destroying the three must still call back all
        // five.
        Assert.Equal((3, 0), (PopupManager.TotalPopupsCountInQueue(), ends));
        while (Manager.CurrentPopup is { } shown)
            shown.DestroyPopup();
        Assert.Equal(commands.Length, ends);
    });

    [Fact]
    public void A_relogin_in_the_middle_of_everything_leaves_an_empty_queue_and_a_working_game() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.UntilBoard();
        List<string> ended = [];
        const PopupsFlowCommand.PopupType offer = PopupsFlowCommand.PopupType.OutOfCoins;
        // The offer is listed twice so that the flow still has a step ahead of it when the relogin
        // comes.
        new PopupsFlowCommand([offer, offer], SaleTriggerType.OutOfCoinsPopups)
            .WithReachedEndOfFlowCallback(() => ended.Add("flow"))
            .Execute();
        game.ShowsPopup(PopupsNames.OUT_OF_COINS_POPUP);
        Manager.ShowPopup(Request("waiting", ended));
        // Its callback asks for another popup when this one is destroyed, and that one must not
        // survive into the new session.
        Manager.ShowPopup(Request("chained").WithPopupDestroyedCallback(() => Manager.ShowPopup(Request("from the old session"))));
        var loading = new Fetch();
        loading.WithAutoShowPopup().WithCommandFailedCallback(() => ended.Add("loading")).Execute();
        // With no answer for this avatar, the download is still pending at the relogin.
        game.Network.Next("avatars/9", Faults.Silence);
        new GetPopupCommand("downloading", AssetBundleType.Edit_Profile_Popup).WithBundleName("edit_profile/avatars/9")
            .WithCommandFailedCallback(() => ended.Add("downloading")).Execute();
        Feature.IdlePopup.IdlePopupService.Instance.OpenIdlePopup();
        game.Step();

        game.Relogin();
        loading.Deliver(new ChestObject.ChestData(PrizeMessageService.CardDeckType.Blue));
        game.Pass(1);

        // The waiting popup and both pending commands report once, whereas the cut-off flow does
        // not report an end. The Deliver after the relogin must neither show a popup nor cause a
        // second report.
        Assert.Equal(["downloading", "loading", "waiting"], ended.Order());
        Assert.False(PopupManager.IsAnyPopupInQueue());
        game.UntilBoard();
        game.PlayBestMove();
        Assert.Equal(game.Server.ReadPlayer().Board, game.ShownBoard());

        new OutOfCoinsPopupsFlowCommand().Execute();
        game.ShowsPopup(PopupsNames.OUT_OF_COINS_POPUP);
        Assert.Empty(game.Errors);
    });

    static Popup Request(string name, List<string>? ended = null)
    {
        // The inactive parent keeps the template itself inactive, so a search for active Probes
        // finds only popups on show.
        var shelf = new SceneObject("shelf");
        shelf.SetActive(false);
        return new Popup()
            .WithName(name)
            .WithPopupType(PopupTypeEnum.GameplayView)
            .WithPrefabObject(new SceneObject(name, shelf.Transform).Add<Probe>().Object)
            .WithPopupDestroyedCallback(() => ended?.Add(name));
    }

    sealed record Script(Action? AtInit = null, Action? AtEnd = null);

    sealed class Probe : PopupBase
    {
        public Probe() => _autoShowPopup = false;

        public override void InitPopup(object? popupData) => (popupData as Script)?.AtInit?.Invoke();

        /// <summary>
        /// AtEnd runs before the base method. If it throws, this call never reaches the base
        /// method, and the manager must still call back once and move on to the next popup.
        /// </summary>
        public override void DestroyPopup()
        {
            (PopupData?.PopupData as Script)?.AtEnd?.Invoke();
            base.DestroyPopup();
        }
    }

    sealed class Fetch() : GetPopupWithDataCommand<ChestObject.ChestData>(PopupsNames.CHEST_OPENING_EXPERIENCE_POPUP, ChestBundle)
    {
        /// <summary>
        /// Deliver and Refuse are null until RequestData has run, so a test may call them only
        /// after Execute.
        /// </summary>
        public Action<ChestObject.ChestData> Deliver { get; private set; } = null!;
        public Action Refuse { get; private set; } = null!;

        protected override void RequestData(Action<ChestObject.ChestData> onReceived, Action onFailed) =>
            (Deliver, Refuse) = (onReceived, onFailed);
    }
}
