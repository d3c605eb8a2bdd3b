/*
 * Makes sure that the prizes are sent even if the popup fails or is destroyed early, by putting
 * CollectTheRest in front of both callbacks before the popup is requested.
 */
using Vexo.App;
using Vexo.Services;
using static Vexo.Assets.GetAssetBundleCommand;

namespace Vexo.UI;

/// <summary>Shows prizes in the collect popup. If the popup fails, the prizes are still sent to their counters.</summary>
public sealed class ShowGenericCollectPrizesExperiencePopupCommand(params IEnumerable<Message> messages)
    : GetPopupCommand(PopupsNames.GENERIC_COLLECT_PRIZES_EXPERIENCE, AssetBundleType.Generic_Collect_Prizes_Experience)
{
    readonly Message[] _messages = [.. messages];

    public override GetPopupCommand WithPopupDestroyedCallback(Action? callback) => this.With(() => _destroyedPopupCallback = callback);

    protected override void InternalExecute()
    {
        Array.ForEach(_messages, message => message.AwaitLanding());
        // Joined only now, because WithPopupDestroyedCallback replaces the field and would drop an
        // earlier addition. The caller's callback, which may be null, runs after CollectTheRest.
        _commandFailedCallback = CollectTheRest + _commandFailedCallback;
        _destroyedPopupCallback = CollectTheRest + _destroyedPopupCallback;
        WithPopupData(_messages).WithAutoShowPopup();
        base.InternalExecute();
    }

    void CollectTheRest() => PrizeMessageService.Instance.CollectUnhandled(_messages);
}
