namespace KXFrameWork.SPojo;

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
