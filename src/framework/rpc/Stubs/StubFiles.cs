using System.Reflection;
using MLib.Files;

namespace KXFrameWork.Rpc;

/// <summary>The files below one folder. They are touched only when their content changes.</summary>
internal sealed class StubFiles(string folder, Predicate<MethodInfo>? needSkip, string? head)
{
    private static readonly IKXLogger logger = ServiceStubGen.Logger;

    private readonly Dictionary<string, Type> owners = new(StringComparer.OrdinalIgnoreCase);

    public int Unchanged { get; private set; }
    public int Written { get; private set; }

    public void Write(Type type)
    {
        if (type.GetAttrNoInherit<KXServiceAttribute>() is not { } mark
            || (mark.CodeGenMode == CodeGenMode.None && mark.ExtFormat.InVisible()))
            return;
        var source = new StubSource(type, mark, needSkip, head);
        if (mark.CodeGenMode != CodeGenMode.None)
        {
            var place = StubPlace.Parse(mark.Category, mark.Format, type, ext: false);
            var suffix = mark.CodeGenMode.HasFlag(CodeGenMode.Member) ? "_Stub" : "_" + type.Name + "_Stub";
            Save(type, place.Path + suffix, source.Wrapper(place));
        }
        if (mark.ExtFormat.Visible())
        {
            var place = StubPlace.Parse(mark.Category, mark.ExtFormat, type, ext: true);
            Save(type, place.Path + "_Ext_" + type.Name, source.Extensions(place));
        }
    }

    public int DeleteOthers()
    {
        string[] stale = [.. folder.GetFilesByExtension("cs", SearchOption.AllDirectories).Where(file => !owners.ContainsKey(Path.GetFullPath(file)))];
        if (stale.Length == 0)
            logger.Debug("没有多余的文件");
        else
            logger.Warn("删除多余的文件[{0}个]", stale.Length);
        foreach (var file in stale)
            file.Delete();
        return stale.Length;
    }

    /// <param name="text">Null when there is nothing to say.</param>
    private void Save(Type type, string path, string? text)
    {
        var file = Path.GetFullPath(Path.Combine(folder, path + ".cs"));
        if (!owners.TryAdd(file, type))
            throw new AppCodeBugException("类型的Stub输出文件冲突: [{0}] [{1}]".f(owners[file].GetSourceName(), type.GetSourceName()));
        if (file.TryReadAllText() == text)
        {
            Unchanged++;
            logger.Debug("[" + file + "] skipped.");
            return;
        }
        Written++;
        if (text is null)
            file.Delete();
        else
            File.WriteAllText(file.CreateDirForFile(), text);
        logger.Info("[" + type.GetSourceName() + "] > [" + file + "]" + (text is null ? " deleted." : ""));
    }
}
