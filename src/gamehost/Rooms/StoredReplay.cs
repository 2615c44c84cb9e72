using Microsoft.Data.Sqlite;

namespace GameHost.Rooms;

/// <summary>A ranked match that can be watched again.</summary>
public sealed class StoredReplay
{
    /// <summary>As older hosts kept it.</summary>
    public byte[]? Data { get; set; }

    /// <summary>The same, packed: a minute has some megabytes.</summary>
    public byte[]? Zip { get; set; }

    public ClientTeamInfo? TeamA { get; set; }
    public ClientTeamInfo? TeamB { get; set; }

    public RankRecordDTO Open() => new() { data = Zip is null ? Data : KXPackTool.DeDeflateZip(Zip), teamA = TeamA, teamB = TeamB };

    /// <summary>Packs what older hosts have left, once. The players' file is copied each quarter of an hour, and it may be most of it.</summary>
    public static async Task PackOld(Host host, CancellationToken end)
    {
        // Whoever starts it goes on at once.
        await Task.Yield();
        var database = host.Database;
        Queue<string>? left = null;
        // One at a time, so that no player waits for them.
        for (var isDone = false; !isDone && !end.IsCancellationRequested;)
        {
            await host.Gate.WaitAsync(CancellationToken.None).ConfigureAwait(false);
            try
            {
                isDone = PackNext();
            }
            catch (SqliteException) when (database.IsFull)
            {
                // The next host goes on.
                return;
            }
            finally
            {
                host.Gate.Release();
            }
        }

        bool PackNext()
        {
            if (database.Value<long>("PRAGMA user_version") > 0)
                return true;
            left ??= new(database.Rows($"SELECT id FROM record WHERE kind = '{nameof(StoredReplay)}'", static row => row.GetString(0)));
            if (left.TryDequeue(out var id))
            {
                if (host.Records.Get<StoredReplay>(Records.Everybody, id) is { Data: { } data } replay)
                {
                    (replay.Data, replay.Zip) = (null, KXPackTool.DeflateZip(data));
                    host.Records.Put(Records.Everybody, id, replay);
                }
                return false;
            }
            database.Execute("VACUUM");
            database.Execute("PRAGMA user_version = 1");
            return true;
        }
    }
}
