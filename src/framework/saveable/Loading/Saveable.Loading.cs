using System.Globalization;
using System.Text;

namespace KXFrameWork.SPojo;

/// <summary>Takes over what a record says. Values that are damaged or refer to nobody are passed over with a warning.</summary>
public abstract partial class Saveable
{
    internal void UpdateFromData(ArchiveLoader pass, IPojoSaved record)
    {
        ClearCache();
        // Only what is new tells its id. Somebody who had it before is gone, and leaves nothing behind.
        var isWhole = pass.UpdateMode == UpdateMode.FullUpdate
            || (pass.UpdateMode == UpdateMode.DiffUpdate && Domain.OnlyFollows && record.IndexOf(ATTR_NAME_ID_STR) >= 0);
        var changed = isWhole && RemoveMissing(pass, record);
        for (var i = 0; i < record.Count; i++)
            changed |= LoadAttr(pass, record, i);
        if (changed)
            pass.TryAddChanged(this, "", this);
    }

    /// <summary>The record knows all attributes, and no changes of this side.</summary>
    private bool RemoveMissing(ArchiveLoader pass, IPojoSaved record)
    {
        Attributes.ClearChanged();
        pass.Names.Clear();
        for (var i = 0; i < record.Count; i++)
            pass.Names.Add(record.Key(i));
        var missing = new List<Attr>();
        foreach (var (attr, _) in Attributes)
            if (attr.Index != 0 && !pass.Names.Contains(attr.Name))
                missing.Add(attr);
        foreach (var attr in missing)
        {
            Attributes[attr] = null;
            pass.TryAddChanged(this, attr.Name, null);
        }
        return missing.Count > 0;
    }

    private bool LoadAttr(ArchiveLoader pass, IPojoSaved record, int i)
    {
        var name = record.Key(i);
        if (record.TypeOf(Types, i) is not { } type)
        {
            pass.WarningInfo.Add($"程序编写错误或者数据错误：[{SaveNameG}] ：在类定义里面找不到属性 [{name}]。");
            return false;
        }
        var attr = new Attr(name, type);
        SPojoRights.CheckPrivateAndThrow(Domain, Types, attr);
        type.CountLoad();
        if (attr.Index == 0)
        {
            if (record.IdAt(i) != IdIf)
                pass.WarningInfo.Add($"SavePojo ID错误 [{IdIf}!={record.IdAt(i)}] [{GetType()}]");
            return false;
        }
        object? value = null;
        try
        {
            if (!record.IsNull(i) && (value = ReadValue(pass, attr, record, i)) is null)
                return false;
        }
        // A converter of the program's own may throw anything.
        catch (Exception e) when (e is FormatException or OverflowException or InvalidCastException
            || type.TypeEnum == AttrTypeEnum.USER_DEFINED)
        {
            pass.WarningInfo.Add($"服务端返回的数据解析错误：{SaveNameG}.{name}，{e.Message}");
            return false;
        }
        Attributes.SetChanged(attr, false);
        if (!Domain.DisableSubmit)
            Attributes.SaveLastSubmitted(attr, SubmitPass.Known(value));
        if (value is ISList)
        {
            if (!SaveMemberToData(attr, value, pass.UpdateMode))
                return false;
            value = Attributes[attr];
        }
        else if (Equals(value, Attributes[attr]))
            return false;
        else
            Attributes[attr] = value;
        // Who waits for an entry of a dictionary of plain values waits for the dictionary.
        if (attr.Declared || type.TypeEnum == AttrTypeEnum.POJO)
            pass.TryAddChanged(this, name, value);
        return true;
    }

    /// <summary>Null when the value refers to nobody.</summary>
    private object? ReadValue(ArchiveLoader pass, in Attr attr, IPojoSaved record, int i)
    {
        var type = attr.Type!;
        switch (type.TypeEnum)
        {
            case AttrTypeEnum.SIMPLE:
                // Without the casts all numbers would become doubles.
                return type.Type == typeof(int) ? record.GetInt(i).ToBoxG()
                    : type.Type == typeof(string) ? record.GetString(i)
                    : type.Type == typeof(float) ? (object)record.GetFloat(i)
                    : type.Type == typeof(long) ? (object)record.GetLong(i)
                    : record.GetDouble(i);
            case AttrTypeEnum.USER_DEFINED:
                return type.UserTypeConverter!.Load(record.GetString(i));
            case AttrTypeEnum.POJO:
                var id = record.GetInt(i);
                var child = pass.GetOrCreatePojo(type.Type, id);
                if (child is null)
                    pass.WarningInfo.Add($"[{SaveNameG}].{attr.Name} = {type.Type}#{id}，存档找不到这个POJO");
                return child;
            default:
                return ReadList(pass, attr, record.GetUtf8(i));
        }
    }

    private ISList ReadList(ArchiveLoader pass, in Attr attr, ReadOnlySpan<byte> json)
    {
        var type = attr.Type!;
        if (type.TypeEnum != AttrTypeEnum.POJO_LIST)
        {
            var values = type.Factory!(0);
            return SavedText.Read(json, values) ? values : throw NoList(type, json);
        }
        var ids = new List<int>(json.Count((byte)',') + 1);
        if (!QuillJSONV2Facade.NumberListFromJsonByV2(json, ids))
            throw NoList(type, json);
        var items = type.Factory!(ids.Count);
        foreach (var id in ids)
        {
            // Whoever is missing leaves a gap, so that the others keep their places.
            var item = pass.GetOrCreatePojo(type.ListItemType!, id);
            if (item is null)
                pass.WarningInfo.Add($"加载的List里面有NULL。{SaveNameG}.{attr.Name}<{type.ListItemType}>[{id}]");
            items.Add(item);
        }
        return items;
    }

    private static FormatException NoList(AttrTypeEx type, ReadOnlySpan<byte> json) =>
        new($"GetList<{type.ListItemType!.Name}>，数据：[{Encoding.UTF8.GetString(json)}]，没有创建List。");

    /// <summary>A number of the type, or a double for any other; null, and a warning, when the item is none.</summary>
    public static object? ConvertItem2Number(Type type, object item, ICollection<string>? warnings)
    {
        try
        {
            return Convert.ChangeType(item, IsNumberType(type) ? type : typeof(double), CultureInfo.InvariantCulture);
        }
        catch (Exception e) when (e is FormatException or OverflowException or InvalidCastException)
        {
            warnings?.Add("无法将数据 {0} 转化为 {1}".f(item, type));
            return null;
        }
    }
}
