using System.Text.Json.Nodes;

namespace Gemtide.Server;

/// <summary>A well-formed request that is not allowed. The client is told why, and nothing changes.</summary>
public class Refusal(string reason, int? code = null) : Exception(reason)
{
    internal string ToAnswer()
    {
        var answer = new JsonObject { ["error"] = Message };
        if (code is not null)
            answer["code"] = code;
        return answer.ToJsonString();
    }
}

/// <summary>A feature's stored state was asked for, and it is one that can't be read.</summary>
sealed class MissingState(Type state) : Refusal($"The player's {state.Name} is not available.");
