using System.Text;
using MLib.Files;

namespace KXFrameWork.ConfigTable.Inner;

// Two ways to change shipped rows: a patch, made of two builds of the tables, and hot fixes, single members that designers change.
public sealed partial class ConfigTableBasic
{
    /// <summary>Applies a patch, also one that was made for another file; then the log has a warning, and a report lies in the temp folder.</summary>
    /// <param name="patchSize">The patch, unpacked.</param>
    /// <param name="fileMD5">Of the tables as they are shipped.</param>
    /// <param name="baseSize">The tables, unpacked.</param>
    public static void Patch(
        IBeanHolder old, BeanDictPatch patch, string complexTag, long patchSize, long patchFileLen, byte[] fileMD5, long baseSize,
        long basefileLen, DorrinContext Dorrin)
    {
        var report = new StringBuilder();
        // What lies within rows that go isn't found by its key any more.
        var gone = (patch.Removed ?? []).SelectMany(one => (one.PKList ?? []).Select(key => Dorrin.LoadTypeCached(one.Type!) is { } type ? old.Get(type, key) : null))
            .Concat((patch.Replaced ?? []).Select(bean => old.Get(bean.GetType(), bean.PK)));
        LoadContext.I.Forget(gone.OfType<BaseBean>().SelectMany(Within).ToHashSet());
        var removed = Count(
            patch.Removed?.SelectMany(static one => (one.PKList ?? []).Select(key => (Type: one.Type!, Key: key))),
            one => Dorrin.LoadTypeCached(one.Type) is { } type && !old.TryRemove(type, one.Key),
            "删除不存在的", static one => one);
        var added = Count(patch.Added, bean => !old.TryAdd(bean), "新增已经存在的", Name);
        var replaced = Count(patch.Replaced, old.TryAdd, "覆盖不存在的", Name);

        var mismatch = patch.BaseLength == baseSize && patch.BaseFileLength == basefileLen && patch.BaseFileMD5.EqualsG(fileMD5)
            ? ""
            : " 基础包不一致: 实际[{0}|{1}]VS期望[{2}|{3}] [{4}|{5}]. ".f(
                baseSize, basefileLen, patch.BaseLength, patch.BaseFileLength, fileMD5.ToHex(true), (patch.BaseFileMD5 ?? []).ToHex(true));
        if (report.Length == 0 && mismatch.Length == 0)
        {
            Logger.Info(
                "CT打补丁完成 [{0}] ({1:N0}|{2:N0})字节, 删除{3}, 替换{4}, 添加{5}.",
                complexTag, patchSize, patchFileLen, removed.Good, replaced.Good, added.Good);
            return;
        }
        var detail = "未保存";
        if (!KXRuntimeOptions.Has("No_ValuePatchWarn"))
            detail = $"存入[{PlatformAware.InTemp("ValuePatchWarn.txt").WriteAllTextF(report.ToString())}]";
        Logger.Warn(
            "CT打补丁完成 [{0}] ({1:N0}|{2:N0})字节. ✗完整性存疑✗. 无效删除{3}, 删除{4}, 替换{5}, 替换空{6}, 添加{7}, 添加替换{8}, 详情{9}.{10}",
            complexTag, patchSize, patchFileLen, removed.Odd, removed.Good, replaced.Good, replaced.Odd, added.Good, added.Odd, detail,
            mismatch);

        static (string, string) Name(BaseBean bean) => (bean.GetType().FullName!, bean.PK);

        // What goes otherwise than the patch expects is listed below a title.
        (int Good, int Odd) Count<T>(IEnumerable<T>? all, Predicate<T> apply, string title, Func<T, (string Type, string Key)> name)
        {
            var (good, odd) = (0, 0);
            foreach (var one in all ?? [])
            {
                if (apply(one))
                {
                    good++;
                    continue;
                }
                if (odd++ == 0)
                    report.AppendLine(title);
                var (type, key) = name(one);
                report.Append('\t').Append(type).Append("\t[").Append(key).Append("]\r\n");
            }
            return (good, odd);
        }
    }

    private static IEnumerable<BaseBean> Within(BaseBean row) => XMLReflectionExt.GetXMLMembersCached(row.GetType()).AllMembers
        .SelectMany(member => member.GetFieldOrPropertyValue(row) switch { IEnumerable<BaseBean> rows => rows, BaseBean one => [one], _ => [] })
        .SelectMany(inner => Within(inner).Prepend(inner));

    /// <summary>Gives a row the members that a hot fix brings, and takes those it clears. The row stays the same object.</summary>
    internal static BaseBean ApplyHotFix(BaseBean oldBean, BaseBean hotFix)
    {
        var type = oldBean.GetType();
        var members = XMLReflectionExt.GetXMLMembersCached(type);
        UpdateFields(oldBean, hotFix, members, hotFix.KXFrameWork_HotFixFields);
        var usual = (BaseBean)KXCommonToolsShared.GetDefault(type, () => Activator.CreateInstance(type)!);
        UpdateFields(oldBean, usual, members, hotFix.KXFrameWork_ClearFields);
        return oldBean;
    }

    /// <param name="fields">XML names, joined by "/".</param>
    internal static void UpdateFields(BaseBean oldBean, BaseBean hotFix, XMLMemberInfo xmi, string? fields)
    {
        foreach (var field in fields?.Split('/') ?? [])
        {
            if (xmi.TryGetValue(field, out var member))
                member.SetFieldOrPropertyValue(oldBean, member.GetFieldOrPropertyValue(hotFix));
            else
                Logger.Fatal("MW编程错误：[{0}]里面没有XML[{1}]", oldBean.GetType(), field);
        }
    }
}
