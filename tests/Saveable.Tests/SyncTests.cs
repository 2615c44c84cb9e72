namespace KXFrameWork.SPojo.Tests;

/// <summary>Two sides stay equal through differences alone.</summary>
[Collection(nameof(Alone))]
public sealed class SyncTests : IDisposable
{
    public void Dispose() => SPojoConfig.DisableArrayBased = false;

    [Theory]
    [InlineData(1)]
    [InlineData(7)]
    [InlineData(2024)]
    [InlineData(7, true)]
    public void Random_edits_arrive(int seed, bool oldStores = false)
    {
        SPojoConfig.DisableArrayBased = oldStores;
        var random = new Random(seed);
        var (server, client) = Domains.Pair();
        var edits = new RandomEdits(server, random);
        for (var round = 0; round < 600; round++)
        {
            edits.Do(random.Next(6));
            // What is empty now has to arrive, too.
            client.DiffUpdate(server.GenerateSubmitStr());
            Assert.Empty(client.LastWarnings);
            if (round % 100 == 50)
            {
                // A player who comes back has only what can be reached by then.
                client = Domains.Client();
                client.LoadRoot(server.SaveStrPublic());
                server.ClearSubmit();
            }
            else if (round % 100 == 80)
                Assert.False(client.FullUpdate(server.SaveStrPublic()));
            Assert.Equal(Sorted(server.SavePublic()), Sorted(client.Root!.Save()));
        }
        Assert.Empty(edits.NeverDone);
    }

    [Theory]
    [InlineData(3)]
    [InlineData(44)]
    public void Both_sides_edit_in_turns(int seed)
    {
        var random = new Random(seed);
        var server = SPojoDomain<Sect>.CreateTowWayServer(Domains.Context, "S");
        var client = SPojoDomain<Sect>.CreateTwoWayClient(Domains.Context, "C");
        client.LoadRoot(server.CreateRoot().SaveStrPublic());
        server.ClearSubmit();
        client.ClearSubmit();
        var (serverEdits, clientEdits) = (new RandomEdits(server.Root!, random), new RandomEdits(client.Root!, random));
        for (var round = 0; round < 300; round++)
        {
            serverEdits.Do(random.Next(4));
            client.DiffUpdate(server.GenerateSubmitStr());
            clientEdits.Do(random.Next(4));
            server.DiffUpdate(client.GenerateSubmitStr());
            Assert.Equal(Sorted(server.Root!.SavePublic()), Sorted(client.Root!.Save()));
        }
    }

    private static string Sorted(System.Collections.Hashtable save) => QuillJSONV2Facade.ToJsonByV2(save, sort: true);
}
