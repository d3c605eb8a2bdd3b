/*
 * Keeps the player's answer in the settings and reports it in the result format of the consent
 * platform. Both layers lead to the same dialog, but the first one skips it when an answer is
 * stored. A new answer is saved, then applied to the actions waiting in ConsentGate, and only then
 * reported to the callback.
 */
using Pelagon.Facebook;
using Pelagon.Firebase;
using Pelagon.Privacy;

namespace Pelagon.StandIns;

/// <summary>A stand-in for the consent platform. It asks a single question, and the answer applies to all services.</summary>
public sealed class LocalConsent : UsercentricsNativeProxyWrapper
{
    public const string AdsServiceId = "local-ads";
    const string AnswerKey = "StandIn_Consent";

    static readonly string[] ServiceIds = [FirebaseService.UsercentricsID, FacebookService.UsercentricsServiceId, AdsServiceId];

    /// <summary>Whether the player has consented; null until they have answered.</summary>
    public static bool? Answer
    {
        // A missing key reads as -1, so it gives null, as does any number except 0 and 1.
        get => Settings.GetInt(AnswerKey, -1) switch { 0 => false, 1 => true, _ => null };
        set
        {
            // Stored before Decide empties the queue. Otherwise an action passed in between could
            // be queued after the emptying and wait for another answer.
            Settings.SetInt(AnswerKey, value switch { false => 0, true => 1, null => -1 });
            if (value is { } answer)
                ConsentGate.Decide(answer);
        }
    }

    public override void ShowFirstLayerIfNeeded(Action<ConsentViewResult> callback)
    {
        Log.Info($"{nameof(LocalConsent)}::ShowFirstLayerIfNeeded");
        if (Answer is { } answer && !Core.Config.GetConfigNode<UsercentricsConfigNode>(UsercentricsConfigNode.ConfigKey).forcePopupDisplay)
            Respond(answer, callback);
        else
            Ask(callback);
    }

    public override void ShowSecondLayer(Action<ConsentViewResult> callback)
    {
        Log.Info($"{nameof(LocalConsent)}::ShowSecondLayer");
        Ask(callback);
    }

    void Ask(Action<ConsentViewResult> callback)
    {
        // Value comes from the assignment itself; the setting isn't read again.
        if (!ConsentDialog.Ask(answer => Respond((Answer = answer).Value, callback)))
            MainThread.Post(() => callback(ResponseFailed("The consent dialog is missing.")));
    }

    void Respond(bool answer, Action<ConsentViewResult> callback) => MainThread.Post(() =>
        callback(ResponseReceived(Json.SerializeToString(new UsercentricsConsentResult
        {
            consents = [.. ServiceIds.Select(id => new UsercentricsConsent { templateId = id, status = answer })],
        }))));
}
