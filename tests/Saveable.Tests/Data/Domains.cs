using System.Collections;

namespace KXFrameWork.SPojo.Tests;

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

    /// <summary>Saved data with one record.</summary>
    public static Hashtable Record(string saveName, params (string Attr, object? Value)[] attrs) =>
        new() { [saveName] = new Hashtable(attrs.ToDictionary(static one => one.Attr, static one => one.Value)) };
}
