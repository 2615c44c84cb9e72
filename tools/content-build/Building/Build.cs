/*
 * Turns a folder of game content, or a mod's folders beside it, into bundles, an index of where
 * each asset is, and plain copies. Run first compares a hash of its inputs with that of the last
 * finished build and stops early if they agree. Otherwise it packs entries in memory, checks
 * names, scripts and media, and writes only when no problem was found. Writing goes through the
 * output folder, which decides by stamp what is really rewritten and at the end deletes what was
 * not updated.
 */
using System.Security.Cryptography;
using System.Text;
using Engine;

namespace ContentBuild;

/// <summary>
/// Packs a content folder. Texts are checked and packed all together whenever anything changed, since a template or a class
/// reaches far; but only files whose content became another are written.
/// </summary>
/// <param name="mod">Packs this mod, not the game that it is for.</param>
internal sealed class Build(string content, string classFolder, string output, string stateFile, ModFolder? mod = null)
{
    /// <summary>Files in this folder are copied as they are.</summary>
    private const string Plain = "Assets/StreamingAssets/";

    /// <summary>Another tool makes tables of these; here they are only looked at for what they name.</summary>
    private const string Rows = "Rows/";

    private readonly Problems problems = new();
    private readonly OutputFolder outputs = new(output, stateFile);

    public IReadOnlyList<Problem> Problems => problems.All;

    /// <summary>The files that this run wrote or removed.</summary>
    public IReadOnlyCollection<string> Changed => outputs.Changed;

    /// <summary>False when the content has problems; the output is as it was then.</summary>
    public bool Run()
    {
        var files = Files(content, "")
            .Concat(mod?.Parts.SelectMany(part => Files(part.Folder, part.Keys)) ?? []).ToDictionary(file => file.Key, file => file.File);
        var keys = files.Keys.Order(StringComparer.Ordinal).ToList();
        // Everything is listed in a fixed order, so the hash doesn't depend on how the disk lists
        // files. Foreign files in the output count because their sums go into the built-in file,
        // and the module ids make a changed builder run again.
        var inputs = Hash([
            .. keys.Select(key => $"{key} {Stamp(files[key])}"),
            .. outputs.Others.Select(file => $"{file} {Stamp(file)}"),
            .. Directory.GetFiles(classFolder, "*.dll").Order(StringComparer.Ordinal).Select(file => $"{Path.GetFileName(file)} {Stamp(file)}"),
            .. new[] { typeof(Build), typeof(Bundle) }.Select(type => type.Module.ModuleVersionId.ToString())]);
        // Equal inputs are not enough: an output that was deleted or has another size must be made
        // again.
        if (outputs.Inputs == inputs && outputs.IsWhole)
            return true;

        var source = new ContentSource(files, problems);
        Sheet.ReadAll(source, problems);
        var bundles = new BundleMap(source.TextOf(BundleMap.File), problems);
        Func<string, string> bundleOf = mod is null ? bundles.For : _ => mod.Bundle;
        var packer = new ContentPacker(source, ClassLibrary.Load(classFolder), problems);
        // Packing runs in parallel but keeps the order of keys, since a bundle's stamp is hashed
        // over its entries in order and would otherwise change without cause. A key with no file
        // behind it gets an empty stamp.
        var entries = source.Keys.Where(key => IsOwn(key) && !IsSetting(key) && !key.StartsWith(Plain, StringComparison.Ordinal)).Order(StringComparer.Ordinal)
            .AsParallel().AsOrdered().Select(key => Pack(key, source, packer, files.TryGetValue(key, out var file) ? Stamp(file) : "")).OfType<PackedEntry>().ToList();
        foreach (var key in keys.Where(key => IsOwn(key) && Path.GetFileName(key) == ContentSource.SettingsFile))
            packer.CheckPatterns(key);
        // Wider than IsOwn: rows, and the loose files of a mod, are checked here too although they
        // are not packed.
        var own = source.Keys.Where(key => mod is null || key.StartsWith(mod.Root, StringComparison.Ordinal)).ToList();
        new NameRules(source, packer.Names, problems).Check(own);
        new LuaTexts(source, problems).Check(own);
        if (problems.All.Count > 0)
            return false;

        var assets = entries.Where(entry => !IsBuiltIn(entry.Key)).ToList();
        var packs = assets.GroupBy(entry => bundleOf(entry.Key)).Select(pack => (Name: pack.Key, Entries: pack.ToList())).ToList();
        // Only files whose bundle is about to be rewritten are decoded; those in an unchanged
        // bundle were checked before it was written.
        var changed = packs.Where(pack => outputs.Wants(pack.Name, StampOf(pack.Entries))).SelectMany(pack => pack.Entries)
            .Where(entry => entry.Kind == EntryKind.File).Select(entry => entry.Key);
        Parallel.ForEach(changed.Concat(mod is null ? [] : keys.Where(key => key.StartsWith(mod.Loose, StringComparison.Ordinal))), key =>
        {
            if (FileCheck.Find(key, () => source.Read(key)) is { } problem)
                problems.Add(new(files[key]), problem);
        });
        if (problems.All.Count > 0)
            return false;
        Parallel.ForEach(packs, pack => Write(pack.Name, pack.Entries));
        // The prefix is cut off: Assets/StreamingAssets/a/b.txt is written as a/b.txt.
        foreach (var key in keys.Where(key => IsOwn(key) && key.StartsWith(Plain, StringComparison.Ordinal)))
            outputs.Update(key[Plain.Length..], Stamp(files[key]), to => to.Write(source.Read(key)));
        var index = ContentIndex.Of(assets, bundleOf);
        var (indexBundle, indexKey) = mod is null ? (ContentIndex.Bundle, ContentIndex.Key) : (mod.IndexBundle, mod.IndexKey);
        // The game refuses an index without entries.
        if (assets.Count > 0)
            Write(indexBundle, [new(indexKey, EntryKind.File, Sum(index), () => index, null, [])]);
        // Has to follow the other writes, because it records the sums of the files they wrote or
        // kept.
        if (mod is null)
            WriteBuiltIn([.. entries.Where(entry => IsBuiltIn(entry.Key))]);
        // Deletes files of the last build that Update was not called for in this run, so unchanged
        // ones must pass through Update too. A run that failed never gets here, so its inputs are
        // not remembered and the next run starts over.
        outputs.Finish(inputs);
        return true;
    }

    private PackedEntry? Pack(string key, ContentSource source, ContentPacker packer, string stamp)
    {
        if (ContentSource.KindOf(key) is not { } kind)
        {
            problems.Add(new(Path.Combine(content, key)), $"no kind of asset is made of {Path.GetExtension(key)} files");
            return null;
        }
        // A file is stamped by size and time and read later. Other kinds are packed right away and
        // stamped by the packed bytes, so an edit that leaves those equal rewrites nothing.
        if (kind == EntryKind.File)
        {
            var settings = packer.PackSettings(key);
            return new(key, kind, stamp, () => source.Read(key), settings?.Packed, settings?.Links ?? []);
        }
        return packer.Pack(key) is (var packed, var links) ? new(key, kind, Sum(packed), () => packed, null, links) : null;
    }

    // A new layout of bundles makes all of them new.
    private static string StampOf(IReadOnlyList<PackedEntry> entries) =>
        Hash([Convert.ToHexString(BundleTable.Mark), .. entries.Select(entry => $"{entry.Key} {entry.Stamp} {Sum(entry.Settings ?? [])}")]);

    private void Write(string name, IReadOnlyList<PackedEntry> entries)
    {
        // The callback runs only if the bundle is wanted, so the files of an unchanged one are not
        // read for it.
        outputs.Update(name, StampOf(entries), to =>
        {
            var bundle = new BundleWriter(to, name);
            foreach (var entry in entries)
                bundle.Add(entry.Key, entry.Kind, entry.Read(), entry.Settings);
            bundle.Finish();
        });
    }

    /// <summary>What the program needs before it opens bundles, by short names, with the sums of all other files.</summary>
    private void WriteBuiltIn(IReadOnlyList<PackedEntry> entries)
    {
        // The built-in file is left out, since its own sum can't be known before it is written.
        var sums = Encoding.UTF8.GetBytes(string.Concat(outputs.Sums.Where(file => file.Name != Assets.BuiltInFile).Select(file => $"{file.Name}/{file.Md5}\n")));
        Write(Assets.BuiltInFile, [
            .. entries.Select(entry => entry with { Key = entry.Key[Assets.BuiltInFolder.Length..] }),
            new("ABMD5.txt", EntryKind.File, Sum(sums), () => sums, null, [])]);
    }

    /// <summary>
    /// A dot at the start of any part of the path leaves a file out, as in .git/config or
    /// a/.cache/b.
    /// </summary>
    private static IEnumerable<(string Key, string File)> Files(string folder, string root) =>
        from file in Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories)
        let path = Path.GetRelativePath(folder, file).Replace('\\', '/')
        where !path.Split('/').Any(name => name.StartsWith('.'))
        select (root + path, file);

    private bool IsOwn(string key) => mod is null ? !key.StartsWith(Rows, StringComparison.Ordinal) : key.StartsWith(mod.Assets, StringComparison.Ordinal);

    private static bool IsBuiltIn(string key) => key.StartsWith(Assets.BuiltInFolder, StringComparison.Ordinal);

    private static bool IsSetting(string key) => key is BundleMap.File or NameRules.File || Path.GetFileName(key) == ContentSource.SettingsFile || Sheet.IsSheet(key);

    /// <summary>
    /// Size and write time stand for the content, which saves reading it; merely saving a file
    /// again counts as a change.
    /// </summary>
    private static string Stamp(string file)
    {
        var info = new FileInfo(file);
        return $"{info.Length}-{info.LastWriteTimeUtc.Ticks}";
    }

    private static string Hash(IReadOnlyList<string> lines) => Sum(Encoding.UTF8.GetBytes(string.Join('\n', lines)));

    private static string Sum(byte[] bytes) => Convert.ToHexString(SHA256.HashData(bytes));
}
