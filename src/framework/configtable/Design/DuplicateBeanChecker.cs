using System.Xml;
using MLib.Files;

namespace KXFrameWork.ConfigTable;

/// <summary>Reports rows that stand twice in the XML files of a project, on the console. For one check.</summary>
public sealed class DuplicateBeanChecker(CTContext ctc)
{
    /// <summary>The file that has each key first, by the full name of the row type.</summary>
    private readonly Dictionary<string, Dictionary<string, string>> _TypeKeyFileDict = [];
    private readonly List<Duplicate> duplicates = [];

    public CTContext Context => ctc;
    public int TypeCount => _TypeKeyFileDict.Count;
    public IReadOnlyList<Duplicate> Duplicates => duplicates;
    public int BeanCount => _TypeKeyFileDict.Values.Sum(static keys => keys.Count);

    public void Do() => Do((ctc.BeanDictContextEditor.Value ?? throw new Exception("框架配置错误，没有注册IBeanDictContextEditor")).XmlPath);

    public void Do(string xmlPath)
    {
        try
        {
            var files = xmlPath.GetXMLFilesTopOnly();
            foreach (var (index, file) in files.Index())
            {
                KXProgressBar.Display(
                    "重复:{0}, Bean个数:{1}, 类型:{2}".f(duplicates.Count, BeanCount, TypeCount), file,
                    index / (float)files.Length);
                var (type, keys) = LoadFromFile(file);
                CheckFromWhole(type, keys);
            }
            Mini.Info("检查完毕，共加载 {0}种 {1}个, 重复 {2}", TypeCount, BeanCount, duplicates.Count);
        }
        finally
        {
            KXProgressBar.Clear();
        }
    }

    internal (Type? Type, Dictionary<string, string> KeyFiles) LoadFromFile(string file)
    {
        Type? first = null;
        Dictionary<string, string> keys = [];
        foreach (XmlNode node in Utils.LoadXmlFile(file)["root"]!)
        {
            if (!ctc.TheBeanNodeMap.Has(node.Name))
            {
                Mini.Warn("无法加载[{0}], 找不到[{1}]对应的类", file, node.Name);
                break;
            }
            var type = ctc.TheBeanNodeMap.Get(node.Name);
            first ??= type;
            if (type != first)
                throw new FormatException($"文件[{file}]中有多种类型 [{first.GetSourceName()}] [{type.GetSourceName()}]");
            var bean = XMLBDLoader.CreateBasePojo(ctc, type, node.OuterXml)
                ?? throw new FormatException($"策划或者程序错误：XML无法加载 [{file}] [{node.OuterXml}]");
            if (bean.PK is null)
                throw new FormatException($"策划或者程序编写错误，XML文件内容找不到PK：[{file}] [{node.OuterXml}]");
            // A hot fix has the key of the row that it changes.
            if (bean.KXFrameWork_IsHotFix || keys.TryAdd(bean.PK, file))
                continue;
            duplicates.Add(new(type, bean.PK, file, file));
            Mini.Error("文件内部重复: [{0}] [{1}]", file, bean.PK);
        }
        return (first, keys);
    }

    internal void CheckFromWhole(Type? type, Dictionary<string, string> keyFileDict)
    {
        if (type is null)
        {
            Mini.ThrowIfTrue(keyFileDict.Count > 0, "MW程序编写错误，keyFileDict和Type不匹配");
            return;
        }
        if (_TypeKeyFileDict.TryAdd(type.FullName!, keyFileDict))
            return;
        var known = _TypeKeyFileDict[type.FullName!];
        foreach (var (key, file) in keyFileDict)
        {
            if (known.TryAdd(key, file))
                continue;
            duplicates.Add(new(type, key, file, known[key]));
            Mini.Error("文件之间重复 [{0}] [{1}] [{2}] [{3}]", type.Name, key, file, known[key]);
        }
    }

    /// <param name="First">The file that had the key before.</param>
    public readonly record struct Duplicate(Type Type, string Key, string File, string First);
}
