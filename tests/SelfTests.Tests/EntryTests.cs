using SelfTests.Runner;

namespace SelfTests.Tests;

/// <summary>They change switches of the whole process and wait for seconds, so they are alone here, one after the other.</summary>
public class EntryTests
{
    public EntryTests() => Setup.Begin();

    public static TheoryData<string> Names => [.. Entries.All.Keys.Except(Entries.OnlyFigures)];

    [Theory]
    [MemberData(nameof(Names))]
    public async Task All_is_well(string name) => Assert.Null(await Entries.Run(name));
}
