using System.Collections;

namespace SaveableTests;

internal static class Domains
{
    public static SPojoTypeContext Context { get; } = new(DorrinContext.Default, null, SPojoCreator.Shared);

    public static SPojoDomain<Sect> Server() => SPojoDomain<Sect>.CreateSkyServer(Context, "S");
    public static SPojoDomain<Sect> Client() => SPojoDomain<Sect>.CreateSkyClient(Context, "C");

    /// <summary>A server's data, and a client that has it.</summary>
    public static (Sect Server, SPojoDomain<Sect> Client) Pair(Action<Sect>? fill = null)
    {
        var sect = Server().CreateRoot();
        fill?.Invoke(sect);
        var client = Client();
        Assert.NotNull(client.LoadRoot(sect.SaveStrPublic()));
        sect.ClearSubmit();
        return (sect, client);
    }

    /// <summary>A sect with something of everything.</summary>
    public static Sect Filled()
    {
        var sect = Server().CreateRoot();
        sect.Name = "青岚\n\"派\"";
        sect.Fame = 0.1;
        sect.Place = new(1.5f, -2, 0.25f);
        sect.Founded = new(2020, 5, 17, 8, 30, 0, DateTimeKind.Utc);
        sect.Scores.AddG(long.MaxValue, -1);
        sect.Rules.AddG("不偷", "");
        sect.Master = new Elder(sect.Domain) { Name = "沈青", Strength = 9 };
        sect.Disciples.AddG(new Disciple(sect.Domain) { Teacher = sect.Master }, sect.Master);
        sect.Master.Friends.Add(sect.Disciples[0]);
        sect.Stock["米"] = 3;
        sect.Notes["旧"] = "账";
        sect.Seats["首"] = sect.Master;
        return sect;
    }

    /// <summary>Saved data with one record.</summary>
    public static Hashtable Record(string saveName, params (string Attr, object? Value)[] attrs) =>
        new() { [saveName] = new Hashtable(attrs.ToDictionary(static one => one.Attr, static one => one.Value)) };
}

/// <summary>Tests that change what holds for the whole program. No others run meanwhile.</summary>
[CollectionDefinition(nameof(Alone), DisableParallelization = true)]
public sealed class Alone;
