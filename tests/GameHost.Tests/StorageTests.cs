using GameHost.Rooms;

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
        {
            database.Copy(yesterday);
            Add(database, 1001);
        }
        if (left is { } length)
            using (var file = new FileStream(File, FileMode.Open))
                file.SetLength(length);
        else
            System.IO.File.Delete(File);
        using (var restored = HostDatabase.Open(folder))
        {
            Assert.Equal(("2026-03-01", 1000), (restored.RestoredFrom, Count(restored)));
            Add(restored, 1001);
        }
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
            Add(database, 3);
        }
        System.IO.File.Delete(File);
        using var restored = HostDatabase.Open(folder);
        Assert.Equal(("2026-03-01", 2), (restored.RestoredFrom, Count(restored)));
    }

    public static TheoryData<bool, string, string> Damages()
    {
        var all = new TheoryData<bool, string, string>();
        foreach (var isKilled in (bool[])[false, true])
            foreach (var file in (string[])["host.db", "host.db-journal", "copies/2026-03-01.db"])
                foreach (var damage in (string[])["is missing", "is cut in half", "has lost its first page", "has lost a later page"])
                    all.Add(isKilled, file, damage);
        return all;
    }

    [Theory]
    [MemberData(nameof(Damages))]
    public void Whatever_is_damaged_the_newest_state_is_found_and_a_loss_is_told(bool isKilled, string name, string damage)
    {
        const int Copied = 300, All = 303;
        var left = Directory.CreateDirectory(Path.Combine(folder, "left")).FullName;
        using (var database = Fill(Copied))
        {
            database.Copy(yesterday);
            for (var uid = Copied + 1; uid <= All; uid++)
                Add(database, uid);
            if (isKilled)
                TakeAlong();
            else
                database.Copy(yesterday);
        }
        if (!isKilled)
            TakeAlong();
        Damage(Path.Combine(left, name), damage);

        using (var restored = HostDatabase.Open(left))
        {
            var found = Count(restored);
            var isSafe = !isKilled || name != "host.db";
            Assert.InRange(found, isSafe ? All : Copied, All);
            Assert.True(found == All || restored.RestoredFrom is not null);
            Add(restored, 1000);
        }
        using var again = HostDatabase.Open(left);
        Assert.Null(again.RestoredFrom);

        void TakeAlong()
        {
            Directory.CreateDirectory(Path.Combine(left, "copies"));
            foreach (var file in Directory.GetFiles(folder).Concat(Directory.GetFiles(Path.Combine(folder, "copies"))))
                System.IO.File.Copy(file, Path.Combine(left, Path.GetRelativePath(folder, file)));
        }
    }

    private static void Damage(string path, string damage)
    {
        if (!System.IO.File.Exists(path))
            return;
        if (damage == "is missing")
        {
            System.IO.File.Delete(path);
            return;
        }
        const int Page = 4096;
        using var file = new FileStream(path, FileMode.Open);
        if (damage == "is cut in half")
            file.SetLength(file.Length / 2);
        else
        {
            file.Position = damage == "has lost its first page" ? 0 : file.Length / Page / 2 * Page;
            var noise = new byte[Page];
            new Random(1).NextBytes(noise);
            file.Write(noise);
        }
    }

    [Fact]
    public void A_save_that_cant_be_read_is_damage()
    {
        using (var database = Fill(3))
        {
            database.Copy(yesterday);
            Add(database, 4);
            database.Execute("UPDATE player SET save = '{broken' WHERE uid = 2");
            Assert.False(database.Copy(yesterday));
        }
        using var restored = HostDatabase.Open(folder);
        Assert.Equal(("2026-03-01", 3), (restored.RestoredFrom, Count(restored)));
    }

    [Fact]
    public void A_copy_that_the_player_has_made_himself_may_be_put_back()
    {
        var own = Path.Combine(folder, "own");
        Fill(1).Dispose();
        System.IO.File.Copy(File, own);
        using (var later = HostDatabase.Open(folder))
        {
            Add(later, 2);
            later.Copy(yesterday);
        }
        System.IO.File.Copy(own, File, overwrite: true);
        using var restored = HostDatabase.Open(folder);
        Assert.Equal((null, 1), (restored.RestoredFrom, Count(restored)));
    }

    [Fact]
    public void Other_files_among_the_copies_are_left_alone()
    {
        var own = Path.Combine(folder, "copies/my backup.db");
        using (var database = Fill(2))
        {
            database.Copy(yesterday);
            System.IO.File.Copy(Path.Combine(folder, "copies/2026-03-01.db"), own);
            Add(database, 3);
            database.Copy(yesterday);
        }
        System.IO.File.Delete(File);
        using var restored = HostDatabase.Open(folder);
        Assert.Equal(3, Count(restored));
        Assert.True(System.IO.File.Exists(own));
    }

    [Fact]
    public async Task Replays_of_older_hosts_are_packed_and_the_file_shrinks()
    {
        var replay = Enumerable.Range(0, 4_000_000).Select(static i => (byte)(i / 100)).ToArray();
        using (var host = new Host(new() { Data = folder, Content = AppContext.BaseDirectory }))
        {
            host.Records.Put(Records.Everybody, 7, new StoredReplay { Data = replay });
            await StoredReplay.PackOld(host, CancellationToken.None);
            Assert.Equal(replay, host.Records.Get<StoredReplay>(Records.Everybody, 7)!.Open().data);
        }
        Assert.InRange(new FileInfo(File).Length, 0, 500_000);
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);

    private HostDatabase Fill(int players)
    {
        var database = HostDatabase.Open(folder);
        database.Begin();
        for (var uid = 1; uid <= players; uid++)
            Insert(database, uid);
        database.Commit();
        return database;
    }

    private static void Add(HostDatabase database, int uid)
    {
        database.Begin();
        Insert(database, uid);
        database.Commit();
    }

    private static void Insert(HostDatabase database, int uid) =>
        database.Execute("INSERT INTO player (uid, version, save) VALUES ($uid, 0, $save)", uid, '"' + new string('剑', 1000) + '"');

    private static int Count(HostDatabase database) => (int)database.Value<long>("SELECT COUNT(*) FROM player");
}
