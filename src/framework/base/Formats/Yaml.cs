namespace MLib;

/// <summary>Reads and writes YAML with the engine that the composition root binds as <see cref="IYamlTool"/>.</summary>
public static class YamlTool
{
    private static IYamlTool Engine => Solo<IYamlTool>.I ?? throw new NullReferenceException("没有绑定IYamlTool");

    public static string ToYaml(object? obj) => Engine.ToYaml(obj);
    public static object? FromYaml(string str, Type type) => Engine.FromYaml(str, type);
    public static T? FromYaml<T>(string str) => (T?)Engine.FromYaml(str, typeof(T));
    public static T? FromYaml<T>(string str, Type type) => (T?)Engine.FromYaml(str, type);
    public static T? DeserYaml<T>(TextReader tr) => (T?)Engine.DeSerialize(tr, typeof(T));

    public static T SerYamlToTextWriter<T>(T obj, TextWriter tw)
    {
        Engine.Serialize(tw, obj);
        return obj;
    }
}
