using System.Security.Cryptography;
using System.Xml.Serialization;
using KXProtoBuf;
using MLib.Files;

namespace KXFrameWork.ConfigTable;

/// <summary>
/// What makes newer tables out of shipped ones: rows to remove, to add and to replace. It is shipped beside the file that it
/// was made for and knows that by its size and digest.
/// </summary>
[ProtoContract]
public sealed class BeanDictPatch
{
    [ProtoMember(1)] public List<BeansOfSameType>? Removed;
    [ProtoMember(2)] public List<BaseBean>? Added;
    [ProtoMember(3)] public List<BaseBean>? Replaced;

    /// <summary>The sum of the shipped file, unpacked.</summary>
    [ProtoMember(4)] public long BaseLength;
    [ProtoMember(5)] public long BaseFileLength;
    [ProtoMember(6)] public byte[]? BaseFileMD5;

    private bool IsEmpty => Removed is not { Count: > 0 } && Added is not { Count: > 0 } && Replaced is not { Count: > 0 };

    /// <param name="beanDict1">The newer rows. Afterwards it holds only those that were added.</param>
    public static BeanDictPatch GenPatch(
        Dictionary<Type, Dictionary<string, BaseBean>> beanDict0, Dictionary<Type, Dictionary<string, BaseBean>> beanDict1)
    {
        using var _ = CNCultureSet.Create();
        var patch = new BeanDictPatch { Removed = [], Added = [], Replaced = [] };
        foreach (var (type, beans) in Sorted(beanDict0))
        {
            var newer = beanDict1.GetValueOrDefault(type);
            List<string> removed = [];
            foreach (var bean in Sorted(beans))
            {
                if (newer is null || !newer.Remove(bean.PK, out var now))
                    removed.Add(bean.PK);
                else if (bean.ToXMLG() != now.ToXMLG())
                    patch.Replaced.Add(now);
            }
            if (removed.Count > 0)
                patch.Removed.Add(new() { Type = type.FullName, PKList = removed });
        }
        foreach (var (_, beans) in Sorted(beanDict1))
            patch.Added.AddRange(Sorted(beans));
        return patch;
    }

    public static int CompairByTypeName(
        KeyValuePair<Type, Dictionary<string, BaseBean>> a, KeyValuePair<Type, Dictionary<string, BaseBean>> b) =>
        StringComparer.CurrentCulture.Compare(a.Key.FullName, b.Key.FullName);

    /// <summary>Writes down what the patch does, for people.</summary>
    public void Dump(DorrinContext Dorrin, string file)
    {
        using var writer = file.CreateStreamWriter();
        writer.WriteLine("_____删除_____");
        foreach (var one in Removed ?? [])
        {
            var type = Dorrin.LoadTypeCached(one.Type!);
            var node = type is null ? null : (XmlTypeAttribute?)Attribute.GetCustomAttribute(type, typeof(XmlTypeAttribute));
            writer.WriteLine($"\t{one.Type}\t<{node?.TypeName}>");
            foreach (var key in one.PKList ?? [])
                writer.WriteLine("\t\t" + key);
        }
        Write("_____新增_____", Added);
        Write("_____覆盖_____", Replaced);

        void Write(string title, List<BaseBean>? beans)
        {
            writer.WriteLine(title);
            foreach (var bean in beans ?? [])
                writer.WriteLine($"{bean.GetType().FullName}\t[{bean.PK}]\t{bean.ToXMLG()}");
        }
    }

    private static List<KeyValuePair<Type, Dictionary<string, BaseBean>>> Sorted(Dictionary<Type, Dictionary<string, BaseBean>> beans)
    {
        var types = beans.ToList();
        types.Sort(CompairByTypeName);
        return types;
    }

    private static List<BaseBean> Sorted(Dictionary<string, BaseBean> beans)
    {
        var rows = beans.Values.ToList();
        rows.Sort(BaseBean.Compair);
        return rows;
    }

    [ProtoContract]
    public sealed class BeansOfSameType
    {
        /// <summary>The type's full name.</summary>
        [ProtoMember(1)] public string? Type;
        [ProtoMember(2)] public List<string>? PKList;
    }

    /// <summary>Compares two packed V2 lists. Without a difference in rows there is no patch, and nothing is written.</summary>
    /// <param name="cePatchFile">Packed, as it is shipped.</param>
    public static bool GenPatch(
        CTContext ctc, string cevalues0, string cevalues1, string patchFile, string cePatchFile, out BeanDictPatch? patch)
    {
        patch = null;
        if (cevalues0.FileEquals(cevalues1))
            return false;
        var packed = cevalues0.ReadAllBytes();
        var before = Unpack(packed, cevalues0);
        var made = GenPatch(
            ctc.PBTools.DeserializeBeanList(before), ctc.PBTools.DeserializeBeanList(Unpack(cevalues1.ReadAllBytes(), cevalues1)), ctc);
        if (made.IsEmpty)
            return false;
        made.BaseLength = before.Length;
        made.BaseFileLength = packed.Length;
        made.BaseFileMD5 = MD5.HashData(packed);
        var bytes = ctc.PBTools.Serialize(made);
        patchFile.WriteAllBytes(bytes);
        cePatchFile.WriteAllBytes(KXPackToolEx.DeflateZip_EasyDes(bytes));
        patch = made;
        return true;
    }

    public static BeanDictPatch GenPatch(List<BaseBean> beans0, List<BaseBean> beans1, CTContext ctc) =>
        GenPatch(BeanDictConverter.Convert(beans0, ctc), BeanDictConverter.Convert(beans1, ctc));

    private static byte[] Unpack(byte[] packed, string file) =>
        KXPackToolEx.AutoDeFile(packed) ?? throw new FormatException($"不是配置表文件：[{file}]");
}
