using System.Collections;
using MLib.FlexBuffers;

namespace KXFrameWork.SPojo;

/// <summary>A domain that knows the class of its root.</summary>
public sealed class SPojoDomain<T> : SPojoDomain where T : Saveable
{
    private SPojoDomain(DomainRights rights, SPojoTypeContext typeContext, string name) : base(rights, typeContext, name) { }

    public new T? Root => base.Root as T;

    /// <summary>The client's side of data that both sides write.</summary>
    public static SPojoDomain<T> CreateTwoWayClient(SPojoTypeContext typeContext, string name) =>
        new(DomainRights.TwoWayClient, typeContext, name);

    /// <summary>The server's side of data that both sides write.</summary>
    public static SPojoDomain<T> CreateTowWayServer(SPojoTypeContext typeContext, string name) =>
        new(DomainRights.TwoWayServer, typeContext, name);

    /// <summary>The client's side of data that the server owns: it is loaded and updated, and never submits.</summary>
    public static new SPojoDomain<T> CreateSkyClient(SPojoTypeContext typeContext, string name) =>
        new(DomainRights.SkyClient, typeContext, name);

    /// <summary>The server's side of data that the server owns: it writes and submits, and is never updated.</summary>
    public static SPojoDomain<T> CreateSkyServer(SPojoTypeContext typeContext, string name) =>
        new(DomainRights.SkyServer, typeContext, name);

    /// <summary>Does everything that one side can do.</summary>
    public static SPojoDomain<T> CreateForSelfTest(SPojoTypeContext typeContext, string name) =>
        new(DomainRights.SelfTest, typeContext, name);

    public T CreateRoot(bool initBind = false, bool partial = false) => CreateRoot<T>(initBind, partial);

    public T? LoadRoot(string json, bool noInitBind = false, bool partial = false) => LoadRoot<T>(json, noInitBind, partial);
    public T? LoadRoot(IDictionary serverData, bool noInitBind = false, bool partial = false) =>
        LoadRoot<T>(serverData, noInitBind, partial);

    public (T? Root, string[] OrphanKeys) LoadRoot(FlxVector serverData, bool noInitBind = false, bool partial = false) =>
        LoadRoot<T>(serverData, noInitBind, partial);

    public T? LoadRootFromFile(string file, bool noInitBind = false, bool partial = false) =>
        LoadRootFromFile<T>(file, noInitBind, partial);

    public bool DiffUpdate(string data, bool noInitBind = false) => DiffUpdate<T>(data, noInitBind);
    public bool DiffUpdate(IDictionary data, bool noInitBind = false) => DiffUpdate<T>(data, noInitBind);
    public bool DiffUpdate(out T? t, IDictionary data, bool noInitBind = false)
    {
        var changed = DiffUpdate(data, noInitBind);
        t = Root;
        return changed;
    }

    public bool FullUpdate(out T? t, IDictionary data, bool noInitBind = false)
    {
        var changed = FullUpdate(data, noInitBind);
        t = Root;
        return changed;
    }

    public bool FullUpdate(string data, bool noInitBind = false) => FullUpdate<T>(data, noInitBind);
    public bool FullUpdate(IDictionary data, bool noInitBind = false) => FullUpdate<T>(data, noInitBind);
}
