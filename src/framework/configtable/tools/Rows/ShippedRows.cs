using MLib.Files;

namespace KXFrameWork.ConfigTable.Rows;

/// <summary>Makes the file that the game loads its rows from.</summary>
public static class ShippedRows
{
    /// <summary>Makes the shipped file of the rows that developers write; see <see cref="RowFiles"/>. A mistake leaves the old file.</summary>
    /// <param name="file">"listver_kxframework_cevalues.bytes" among the game's streaming assets.</param>
    /// <param name="changed">The folder with the game's rows, if these change or add some.</param>
    /// <returns>How many rows there are.</returns>
    /// <inheritdoc cref="RowFiles.Read"/>
    public static int Make(CTContext ctc, string folder, string file, string? changed = null)
    {
        var types = (ctc.KnowCTProtobufTypes.Value ?? throw new Exception("程序编写错误：没有绑定IKnowCTProtobufTypes")).GetBaseBeanAllTypesStrictlyOrdered();
        var known = changed is null ? null : RowFiles.Read(changed, types);
        List<BaseBean> rows = [.. RowFiles.Read(folder, types, known).Values.SelectMany(static one => one.Values)];
        Write(ctc, rows, file);
        return rows.Count;
    }

    public static void Write(CTContext ctc, List<BaseBean> rows, string file)
    {
        var packed = KXPackToolEx.DeflateZip_EasyDes(ctc.PBTools.SerializeBeanList(rows, ValueBundleHelperConfig.DefaultSerEC).Rows);
        file.ReplaceBy(stream => stream.Write(packed));
    }
}
