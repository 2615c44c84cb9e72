using System.Collections;
using MLib.Files;
using MLib.FlexBuffers;

namespace KXFrameWork.SPojo;

/// <summary>
/// Takes in saved data. What can't be read leaves everything as it was: a root that can't be loaded is logged and null, an
/// update that isn't allowed or makes no sense throws.
/// </summary>
public partial class SPojoDomain
{
    private static readonly Action<string> perf = static line => DefaultLogger.Perf.Debug(line);

    /// <summary>What was wrong with the data that came in last.</summary>
    public IReadOnlyList<string> LastWarnings { get; private set; } = [];

    /// <summary>The records of the last load that nobody refers to.</summary>
    public IReadOnlyList<string> LastOrphanKeys { get; private set; } = [];

    /// <param name="partial">Makes an object beside those of the domain instead of replacing them all.</param>
    public T CreateRoot<T>(bool initBind = false, bool partial = false) where T : Saveable
    {
        CheckRootType(typeof(T), partial);
        var root = partial ? Create<T>() : Replace(Create<T>)!;
        // There is one root, so the owner's will be this one.
        if (!partial && !FullControl)
            root.BeRoot();
        AfterLoadOrCreateRoot(root, partial);
        if (initBind)
            root.InitBind();
        return root;
    }

    /// <summary>Makes the object that the data is about, and all that it refers to.</summary>
    /// <param name="serverData">As <see cref="Saveable.SaveStr"/> writes it.</param>
    /// <param name="noInitBind">The caller looks after <see cref="Saveable.InitBind"/>.</param>
    /// <param name="partial">Puts the objects beside those of the domain instead of replacing them all.</param>
    public T? LoadRoot<T>(string serverData, bool noInitBind = false, bool partial = false) where T : Saveable =>
        Load<T>(() => SavedArchive.Read(serverData), noInitBind, partial);

    /// <inheritdoc cref="LoadRoot{T}(string, bool, bool)"/>
    public T? LoadRoot<T>(IDictionary serverData, bool noInitBind = false, bool partial = false) where T : Saveable =>
        Load<T>(() => SavedArchive.Read(serverData), noInitBind, partial);

    /// <returns>The root, and the names of the records that nobody refers to.</returns>
    /// <inheritdoc cref="LoadRoot{T}(string, bool, bool)"/>
    public (T? Root, string[] OrphanKeys) LoadRoot<T>(FlxVector serverData, bool noInitBind = false, bool partial = false)
        where T : Saveable
    {
        var root = Load<T>(() => SavedArchive.Read(serverData), noInitBind, partial, onlyOne: true);
        return (root, [.. LastOrphanKeys]);
    }

    /// <inheritdoc cref="LoadRoot{T}(string, bool, bool)"/>
    public T? LoadRootFromFile<T>(string file, bool noInitBind = false, bool partial = false) where T : Saveable
    {
        var saved = file.ReadAllText().hashtableFromJson() ?? [];
        saved.Remove("runtimedataToken");
        return LoadRoot<T>(saved, noInitBind, partial);
    }

    /// <summary>Applies what changed on the other side. Attributes that are null there are removed.</summary>
    /// <returns>Something is different now.</returns>
    public bool DiffUpdate<T>(string data, bool noInitBind = false) where T : Saveable =>
        Update<T>(SavedArchive.Read(data), noInitBind, UpdateMode.DiffUpdate);

    /// <inheritdoc cref="DiffUpdate{T}(string, bool)"/>
    public bool DiffUpdate<T>(IDictionary data, bool noInitBind = false) where T : Saveable =>
        Update<T>(SavedArchive.Read(data), noInitBind, UpdateMode.DiffUpdate);

    /// <summary>Makes the objects have what the other side has, and keeps them.</summary>
    /// <inheritdoc cref="DiffUpdate{T}(string, bool)"/>
    public bool FullUpdate<T>(string data, bool noInitBind = false) where T : Saveable =>
        Update<T>(SavedArchive.Read(data), noInitBind, UpdateMode.FullUpdate);

    /// <inheritdoc cref="FullUpdate{T}(string, bool)"/>
    public bool FullUpdate<T>(IDictionary data, bool noInitBind = false) where T : Saveable =>
        Update<T>(SavedArchive.Read(data), noInitBind, UpdateMode.FullUpdate);

    /// <param name="onlyOne">Of several records of the root's class nobody can tell which is the root.</param>
    private T? Load<T>(Func<SavedArchive> read, bool noInitBind, bool partial, bool onlyOne = false) where T : Saveable
    {
        LastOrphanKeys = [];
        CheckRootType(typeof(T), partial);
        SavedArchive archive;
        try
        {
            archive = read();
        }
        catch (FormatException e)
        {
            DefaultLogger.Booter.Fatal(e, "存档数据无法读取。");
            return default;
        }
        using var open = archive;
        var family = TheTypeContext.FamilyNameOf(typeof(T));
        if (archive.First(family) is not { } entry)
        {
            DefaultLogger.Booter.Fatal("存档数据格式不对，找不到类：[{0}]。", family);
            return null;
        }
        if (onlyOne && archive.FamilyOf(family).Entries.Count is > 1 and var count)
        {
            DefaultLogger.Booter.Fatal("存档数据格式不对，类不止一个[{0}] [{1}个]。", family, count);
            return null;
        }
        var pass = new ArchiveLoader(this, archive, UpdateMode.Load);
        T? LoadIt()
        {
            using (ExeTimer.GetEndIndent("★★★★ CreateSaveablePojoRoot", perf))
                return Take(pass, () => pass.LoadRoot(entry, typeof(T)) as T);
        }
        var root = partial ? LoadBeside(pass, LoadIt) : Replace(LoadIt);
        LastOrphanKeys = [.. archive.Orphans.Select(static one => one.SaveName)];
        if (root is null)
            return null;
        AfterLoadOrCreateRoot(root, partial);
        if (!noInitBind)
            using (ExeTimer.GetEndIndent("★★★★ pojoDict.InitBind", perf))
                InitBind(pass.Loaded, root);
        Saveable.DebugFacade.ArchiveLoaderConfiger.Loaded(root, archive, pass);
        Reloaded?.Invoke();
        return root;
    }

    /// <summary>When it fails, none of the new objects stays.</summary>
    private T? LoadBeside<T>(ArchiveLoader pass, Func<T?> load) where T : Saveable
    {
        T? root = null;
        try
        {
            return root = load();
        }
        finally
        {
            if (root is null)
                foreach (var one in pass.Loaded)
                    PojoStore?.Remove(one);
        }
    }

    private bool Update<T>(SavedArchive archive, bool noInitBind, UpdateMode mode) where T : Saveable
    {
        using var open = archive;
        if (PojoStore is null)
            throw new Exception("上层程序编写错误：此SPojoDomain不可以Update");
        CheckRootType(typeof(T), partial: false);
        var pass = new ArchiveLoader(this, archive, mode);
        Take(pass, () =>
        {
            pass.Update();
            return true;
        });
        if (Root is null && PojoStore.GetSingleton<T>() is { } root)
            AfterLoadOrCreateRoot(root, partial: false);
        // The values are in: whatever the application does wrong with them, everybody has to hear of it now, as nobody will later.
        if (!noInitBind)
            foreach (var one in pass.Loaded)
                Guard(one.InitBind);
        Guard(() => BeforeChangedCallback?.Invoke(pass.ChangedActionList));
        foreach (var (pojo, attr, value) in pass.ChangedActionList)
            pojo.InvokeChanged(attr, value);
        if (pass.AnyChangesThisUpdate)
            Guard(() => OnSomethingChanged?.Invoke(mode == UpdateMode.FullUpdate));
        Guard(() => AfterChangedCallback?.Invoke());
        return pass.AnyChangesThisUpdate;
    }

    private static void Guard(Action call)
    {
        try
        {
            call();
        }
        catch (Exception e)
        {
            DefaultLogger.Booter.Fatal(e, "上层程序编写错误：更新后的回调异常");
        }
    }

    private T Take<T>(ArchiveLoader pass, Func<T> load)
    {
        LoadOrUpdating = true;
        TheTypeContext.Creator.ResetCounters();
        try
        {
            return load();
        }
        finally
        {
            LoadOrUpdating = false;
            Saveable.DebugFacade.ArchiveLoaderConfiger.WarnInfo = LastWarnings = pass.WarningInfo;
            pass.LogResult();
        }
    }

    private void AfterLoadOrCreateRoot(Saveable root, bool partial)
    {
        if (Dummy)
            Forget();
        else if (!partial)
        {
            Root = root;
            root.Id();
            IDStore.TryHook(root);
        }
    }

    private static void InitBind(IEnumerable<Saveable> loaded, Saveable? root)
    {
        foreach (var one in loaded)
            if (one != root)
                one.InitBind();
        root?.InitBind();
    }

    private void CheckRootType(Type type, bool partial)
    {
        if (Dummy)
            Mini.ThrowIfTrue(partial, "程序编写错误：Dummy的SpojoDomain无法使用partial");
        else if (TheTypeContext.KnowSavableRootTypes?.SavableRootTypes is { } roots && roots.Contains(type) == partial)
            throw new Exception((partial
                ? "上层程序编写错误: [{0}]只能作为 [绝对Root] 加载"
                : "上层程序编写错误: [{0}]不可以作为 [绝对Root] 加载").f(type));
    }
}
