namespace KXFrameWork.SPojo;

/// <summary>A side that doesn't own the data asked for a private attribute.</summary>
public sealed class SPojoCannotAccessPrivateException(Type type, string attr)
    : Exception("上层程序编写错误：没有权限访问Private属性：[" + type.GetSourceName() + "." + attr + "]");

/// <summary>Only the owner of the data may write this attribute.</summary>
public sealed class SPojoNoRightToWriteException(Type type, string attr)
    : Exception("上层程序编写错误：没有写权限：[" + type.GetSourceName() + "." + attr + "]");

/// <summary>The rules for attributes that only one side sees or writes.</summary>
internal static class SPojoRights
{
    public static void CheckPrivateAndThrow(SPojoDomain domain, AttrTypeTable types, in Attr attr)
    {
        if (attr.Type is { Private: true } && !domain.FullControl)
            throw new SPojoCannotAccessPrivateException(types.Owner, attr.Name);
    }

    /// <summary>The application of this side could have written the value.</summary>
    public static bool MayWrite(SPojoDomain domain, AttrTypeTable types, in Attr attr) =>
        domain.FullControl || !NeedsFullControl(types, attr);

    public static void CheckFullControlAndPrivate(SPojoDomain domain, AttrTypeTable types, in Attr attr, UpdateMode um)
    {
        CheckPrivateAndThrow(domain, types, attr);
        // The owner writes what it likes and takes care what it is sent; with the others it is the other way round.
        var isChecked = um == UpdateMode.Write ? !domain.FullControl : um == UpdateMode.DiffUpdate && domain.FullControl;
        if (isChecked && NeedsFullControl(types, attr))
            throw new SPojoNoRightToWriteException(types.Owner, attr.Name);
    }

    private static bool NeedsFullControl(AttrTypeTable types, in Attr attr) =>
        attr.Declared ? attr.Type!.NeedFullControlToWrite : types.NeedFullControlToWrite;
}

/// <summary>Both sides changed an attribute at the same time.</summary>
public sealed class SPojoTwoWayConflictException(Type type, string attr)
    : Exception("上层程序编写错误：[" + type.GetSourceName() + "." + attr + "]写冲突");

/// <summary>Where a value comes from.</summary>
public enum UpdateMode
{
    /// <summary>The application.</summary>
    Write,
    /// <summary>Saved data, read from its root.</summary>
    Load,
    /// <summary>What changed on the other side.</summary>
    DiffUpdate,
    /// <summary>All that the other side has.</summary>
    FullUpdate,
}

public static class UpdateModeExt
{
    public static bool IsUpdating(this UpdateMode um) => um is UpdateMode.DiffUpdate or UpdateMode.FullUpdate;

    /// <summary>What comes is the whole truth, whatever was changed here.</summary>
    public static bool CanSkipConflictCheck(this UpdateMode um) => um is UpdateMode.Load or UpdateMode.FullUpdate;
}
