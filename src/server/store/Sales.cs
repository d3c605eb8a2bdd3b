using System.Text.Json.Nodes;

namespace Gemtide.Server;

/// <summary>The popup flows ask for their sales. There is no store, so none is ever running.</summary>
sealed class Sales : IFeature
{
    static readonly string?[] Triggers = ["loginPopups", "OutOfCoinsPopups", "OutOfMovesPopups"];

    public void Map(FeatureMap map)
    {
        map.Command("popup/get_sales", call => new JsonObject
        {
            ["salesData"] = new JsonArray(),
            ["saleTrigger"] = Array.IndexOf(Triggers, call.Request["saleTrigger"].Text) + 1,
        });
        map.Hear<LoggingIn>((_, login) =>
            login.Answer["IAPManager"] = new JsonObject { ["storePrices"] = new JsonArray(), ["pricesIAP"] = new JsonArray() });
    }
}
