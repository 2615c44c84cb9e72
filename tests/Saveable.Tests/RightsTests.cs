/*
 * Tests who may read, write and submit. Attributes marked on Sect are checked both in the getters
 * and setters and when a difference arrives, and a refused difference leaves the object as it was.
 * Server and client come from Domains.Pair, or from the two-way domains where both sides may
 * write.
 */
namespace SaveableTests;

public class RightsTests
{
    [Fact]
    public void Only_the_owner_sees_private_attributes()
    {
        var (server, client) = Domains.Pair(static sect => sect.Secret = 7);
        Assert.Equal(7, server.Secret);
        Assert.Throws<SPojoCannotAccessPrivateException>(() => client.Root!.Secret);

        // A server that tells it by mistake is refused, and nothing of what it sent counts.
        Assert.Throws<SPojoCannotAccessPrivateException>(
            () => client.DiffUpdate(Domains.Record(server.SaveNameG!, ("Level", "9"), ("Secret", "1"))));
        Assert.Equal(1, client.Root!.Level);
    }

    [Fact]
    public void Only_the_owner_writes_what_needs_full_control()
    {
        var (server, client) = Domains.Pair();
        // He may look before there is anything.
        Assert.Equal(0, client.Root!.Rank);
        // The client can't set Rank himself, but the same attribute arrives through a difference
        // from the server.
        server.Rank = 1;
        client.DiffUpdate(server.GenerateSubmitStr());
        Assert.Throws<SPojoNoRightToWriteException>(() => client.Root!.Rank = 5);
        Assert.Equal(1, client.Root!.Rank);

        // A refused write must leave no trace that would stop the next update.
        server.Rank = 2;
        client.DiffUpdate(server.GenerateSubmitStr());
        Assert.Equal(2, client.Root.Rank);

        // In a two-way domain the server takes differences as well, so it has to refuse there what
        // the client's setter refuses.
        var owner = SPojoDomain<Sect>.CreateTowWayServer(Domains.Context, "T");
        owner.LoadRoot(server.SaveStr());
        Assert.Throws<SPojoNoRightToWriteException>(
            () => owner.DiffUpdate(Domains.Record(server.SaveNameG!, ("Rank", "9"))));
        Assert.Equal(2, owner.Root!.Rank);
    }

    [Fact]
    public void Both_sides_wrote_the_same_attribute()
    {
        var client = SPojoDomain<Sect>.CreateTwoWayClient(Domains.Context, "T");
        var sect = client.CreateRoot();
        sect.Name = "青岚";
        sect.ClearSubmit();
        sect.Level = 3;
        var theirs = Domains.Record(sect.SaveNameG!, ("Name", "落霞"), ("Level", "4"));
        // Level was changed here and not yet submitted, so theirs conflicts. Name had no conflict
        // but stands in the same record and must go back too. Once ClearSubmit forgets the own
        // change, the same record is taken.
        Assert.Throws<SPojoTwoWayConflictException>(() => client.DiffUpdate(theirs));
        Assert.Equal(("青岚", 3), (sect.Name, sect.Level));

        sect.ClearSubmit();
        client.DiffUpdate(theirs);
        Assert.Equal(("落霞", 4), (sect.Name, sect.Level));
    }

    [Fact]
    public void Who_owns_nothing_submits_nothing()
    {
        var (server, client) = Domains.Pair();
        Assert.Throws<Exception>(() => client.GenerateSubmitStr());
        // The one who owns the data takes no differences in a one-way pair, not even an empty one.
        Assert.Throws<Exception>(() => server.Domain.DiffUpdate<Sect>("{}"));
    }
}
