namespace MLib;

public static class XMLExtensions
{
    public static string ToXMLG(this object obj) => KXCommonToolsShared.SerializeXML(obj);

    /// <inheritdoc cref="KXCommonToolsShared.DeserializeXML(Type, string)"/>
    public static object? FromXMLG(this string xmlObj, Type type) => KXCommonToolsShared.DeserializeXML(type, xmlObj);

    /// <inheritdoc cref="KXCommonToolsShared.DeserializeXML(Type, string)"/>
    public static T? FromXMLG<T>(this string xmlObj) => KXCommonToolsShared.DeserializeXML<T>(xmlObj);

    /// <summary>A deep copy, of what the XML has.</summary>
    public static T? CloneByXMLG<T>(this T xmlObj) where T : notnull => xmlObj.ToXMLG().FromXMLG<T>();
}
