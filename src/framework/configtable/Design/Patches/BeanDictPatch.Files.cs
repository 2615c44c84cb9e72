/*
 * Makes a patch file from two shipped lists of rows. Both are unpacked and read as lists, then
 * turned into dictionaries, and those are compared. The result is written twice, plain and packed.
 * A file that AutoDeFile gives null for raises a FormatException, and then neither file is
 * written.
 */
using System.Security.Cryptography;
using MLib.Files;

namespace KXFrameWork.ConfigTable;

public sealed partial class BeanDictPatch
{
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
        // Files can differ in bytes and still hold the same rows, which the comparison of files
        // above can't tell.
        if (made.IsEmpty)
            return false;
        // BaseLength counts unpacked bytes; BaseFileLength and the MD5 are of the packed file.
        // They are set before Serialize turns the patch into bytes.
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
