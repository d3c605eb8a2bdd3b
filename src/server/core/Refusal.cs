using System.Text.Json.Nodes;

namespace Gemtide.Server;

/// <summary>The refusals to which the client reacts in a special way. It knows them by number; Other stands for all the rest.</summary>
public enum RefusalCode { Other, InvalidName, UnknownSender, SaleIsOver, NoSpinLeft }

/// <summary>
/// Thrown when a request isn't allowed. The client is told the reason, and the player stays as they were before the request.
/// </summary>
public class Refusal(string reason, RefusalCode code = RefusalCode.Other) : Exception(reason)
{
    internal string ToAnswer()
    {
        var answer = new JsonObject { ["error"] = Message };
        if (code != RefusalCode.Other)
            answer["code"] = (int)code;
        return answer.ToJsonString();
    }
}

/// <summary>Thrown when a feature asks for a stored state that can't be read.</summary>
sealed class MissingState(Type state) : Refusal($"The player's {state.Name} is not available.");
