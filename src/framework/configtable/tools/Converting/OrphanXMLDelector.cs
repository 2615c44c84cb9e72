using MLib.Files;

namespace KXFrameWork.XLS2XML;

/// <summary>Finds XML files that nothing produces any more. A file of somebody else in that folder is one, too.</summary>
public static class OrphanXMLDelector
{
    public static List<string> Check(string regPath, string xmlPath) => Check(xmlPath, regPath.GetXMLFilesTopOnly().Select(static file =>
    {
        try
        {
            return BeanDef.Load(file).To;
        }
        catch (Exception e)
        {
            throw new Exception($"处理 [{file.ShortName()}] 时出现异常。", e);
        }
    }));

    public static List<string> CheckV2(string indexFile, string xmlPath) =>
        Check(xmlPath, ConvertPair.Load(indexFile).Select(static pair => pair.To));

    private static List<string> Check(string xmlPath, IEnumerable<string> produced)
    {
        var names = produced.ToHashSet(StringComparer.OrdinalIgnoreCase);
        return [.. xmlPath.GetXMLFilesTopOnly().Select(static file => file.ShortName()).Where(name => !names.Contains(name))];
    }
}
