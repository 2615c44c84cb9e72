using GameHost.Storage;

namespace GameHost.Tests;

/// <summary>What becomes of the players when their file is damaged.</summary>
public sealed class StorageTests : IDisposable
{
    private static readonly DateTime yesterday = new(2026, 3, 1);

    private readonly string folder = Directory.CreateTempSubdirectory("storage").FullName;

    private string File => Path.Combine(folder, "host.db");

    [Theory]
    [InlineData(null)]
    [InlineData(0)]
    [InlineData(100)]
    [InlineData(9000)]
    public void The_newest_copy_takes_the_place_of_a_damaged_file(int? left)
    {
        using (var database = Fill(1000))
            database.Copy(yesterday);
        if (left is { } length)
            using (var file = new FileStream(File, FileMode.Open))
                file.SetLength(length);
        else
            System.IO.File.Delete(File);
        using (var restored = HostDatabase.Open(folder))
            Assert.Equal(("2026-03-01", 1000), (restored.RestoredFrom, Count(restored)));
        using var again = HostDatabase.Open(folder);
        Assert.Null(again.RestoredFrom);
    }

    [Fact]
    public void A_copy_from_a_clock_that_was_ahead_doesn_t_stay_the_newest()
    {
        using (var database = Fill(1))
        {
            database.Copy(new(2027, 1, 2));
            Add(database, 2);
            database.Copy(yesterday);
        }
        System.IO.File.Delete(File);
        using var restored = HostDatabase.Open(folder);
        Assert.Equal(("2026-03-01", 2), (restored.RestoredFrom, Count(restored)));
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);

    private HostDatabase Fill(int players)
    {
        var database = HostDatabase.Open(folder);
        database.Begin();
        for (var uid = 1; uid <= players; uid++)
            Add(database, uid);
        database.Commit();
        return database;
    }

    private static void Add(HostDatabase database, int uid) =>
        database.Execute("INSERT INTO player (uid, version, save) VALUES ($uid, 0, 'a save of a player')", uid);

    private static int Count(HostDatabase database) => (int)database.Value<long>("SELECT COUNT(*) FROM player");
}
