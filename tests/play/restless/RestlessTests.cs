namespace Gemtide.Play.Tests;

/// <summary>Short runs of the restless robot. The benchmark "Restless" does long ones.</summary>
public sealed class RestlessTests
{
    [Theory]
    [InlineData(10)]
    [InlineData(2)]
    [InlineData(6)]
    public void Whatever_is_clicked_the_way_leads_back_to_a_board_that_agrees_with_the_server(int seed) =>
        Voyage.Make(seed, runs: 2, clicksPerRun: 300);
}
