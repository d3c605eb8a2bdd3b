using System.Text.Json.Nodes;

namespace Gemtide.Server;

/// <summary>By its number the client knows a refusal after which it goes on differently. The reason of any is for its log.</summary>
public enum RefusalCode { Other, InvalidName, UnknownSender, SaleIsOver, NoSpinLeft }

/// <summary>A well-formed request that is not allowed. The client is told why, and nothing changes.</summary>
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

/// <summary>A feature's stored state was asked for, and it is one that can't be read.</summary>
sealed class MissingState(Type state) : Refusal($"The player's {state.Name} is not available.");
