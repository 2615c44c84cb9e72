using System.Reflection;

namespace KXFrameWork.ConfigTable.Trans;

/// <summary>Finders by name.</summary>
public class TextFinderTeam
{
    private readonly Dictionary<string, ITextFinder> _finders = [];

    public void RegisterTextFinder(string key, ITextFinder finder) => _finders[key] = finder;

    /// <param name="keyORname">Of a registered finder, or of a class that is one.</param>
    /// <param name="assembly">Where to look for the class; null for all that the program knows by name.</param>
    public ITextFinder GetTextFinder(string keyORname, Assembly? assembly)
    {
        if (_finders.TryGetValue(keyORname, out var finder))
            return finder;
        var type = assembly is null ? DorrinContext.Default.LoadType(keyORname) : assembly.GetType(keyORname);
        if (type is null || !type.IsAssignableTo(typeof(ITextFinder)) || Activator.CreateInstance(type) is not ITextFinder made)
            throw new KeyNotFoundException("程序或者REG文件书写错误：无法生成有效的TextFinder[{0}] 。".f0(keyORname));
        return _finders[keyORname] = made;
    }
}
