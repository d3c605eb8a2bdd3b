/*
 * Checks that a node graph survives being saved and loaded, and that a pushed signal takes the
 * right branch. The graph is read from text, written out and read again before it is used.
 */
using Zentro;

namespace Gemtide.Game.Tests.Kit;

public sealed class NodeGraphTests
{
    /// <summary>
    /// No inputs are connected to the condition: And is then true and Or is false. A LogNode can't
    /// serve as a condition, and nothing is logged.
    /// </summary>
    [Theory]
    [InlineData("AndBoleanNode", "yes,also yes")]
    [InlineData("OrBoleanNode", "no")]
    [InlineData("LogNode", "")]
    public void A_stored_graph_follows_its_condition_and_drops_connections_that_lead_nowhere(string condition, string logged)
    {
        using var host = new TestHost();
        var (stored, graph) = (new Graph(), new Graph());
        Serializator.FromTextData(stored, $$"""
            {
                "nodes":{
                    { "type":"Zentro.IfNode", "ID":"1" }, { "type":"Zentro.{{condition}}", "ID":"2" },
                    { "type":"Zentro.LogNode", "ID":"3", "message":"also yes" }, { "type":"Zentro.LogNode", "ID":"4", "message":"yes" },
                    { "type":"Zentro.LogNode", "ID":"5", "message":"no" }
                },
                "connections":{ "(2, 1)-(1, 1)", "(1, 2)-(9, 0)", "(1, 2)-(4, 0)", "(3, 0)-(1, 2)", "(1, 3)-(5, 0)" }
            }
            """);
        Serializator.FromTextData(graph, Serializator.ToTextData(stored));

        var input = graph.nodes[0].GetPortByID(0)!;
        graph.nodes[0].OnPortPushed(input, input, []);
        Assert.Equal(logged, string.Join(',', host.Log));
    }

    sealed class Graph : NodeSystem;
}
