namespace KXFrameWork.SPojo;

/// <summary>What the application changed since the last submit.</summary>
public abstract partial class Saveable
{
    private static readonly IKXLogger traceLogger = KXLogManager.GetLogger("SPojoDbg");

    private HashSet<string>? traced;

    public bool AnyChanges() => Attributes.AnyChanged;

    /// <summary>An object that can be reached from here, or this one, has changes.</summary>
    public bool AnyChangesInFamily() => EnumAllSaveables(ignoreNoPersistent: true).Any(static one => one.AnyChanges());

    /// <summary>Logs each value that the application writes to the attribute from now on.</summary>
    public void TraceAttr(string attr)
    {
        (traced ??= new(StringComparer.Ordinal)).Add(attr);
        traceLogger.Debug(DumpAttrIfSafe(attr));
    }

    public void NoTraceAttr(string attr) => traced?.Remove(attr);

    /// <summary>
    /// Removes all attributes that this side may write; the next submit says so. Left is what the object is: its id and its class.
    /// </summary>
    public virtual void Clear()
    {
        var attrs = new List<Attr>();
        foreach (var (attr, _) in Attributes)
            if (attr.Index != 0 && attr.Name != Type_NAME_STR && SPojoRights.MayWrite(Domain, Types, attr))
                attrs.Add(attr);
        foreach (var attr in attrs)
        {
            Attributes[attr] = null;
            SetChanged(attr);
        }
    }

    internal void SetChanged(in Attr attr)
    {
        if (!IsNoPersistent && !Domain.DisableSubmit)
            Attributes.SetChanged(attr, true);
    }

    /// <summary>The application writes.</summary>
    private void Put(in Attr attr, object value, bool sysInternal = false)
    {
        SaveMemberToData(attr, value, UpdateMode.Write, sysInternal);
        if (Traced(attr.Name))
            traceLogger.Debug("{0} = {1}", attr.Name, value);
        SetChanged(attr);
    }

    /// <summary>The application looked at what nobody has written yet. Whoever may not write it keeps the default for himself.</summary>
    private void PutDefault(in Attr attr, object value, bool sysInternal = false)
    {
        if (sysInternal || SPojoRights.MayWrite(Domain, Types, attr))
            Put(attr, value, sysInternal);
        else
            SaveMemberToData(attr, value, UpdateMode.Write, sysInternal: true);
    }

    /// <summary>The application removes.</summary>
    private void Drop(in Attr attr)
    {
        if (Read(attr) is not null && SafeRemoveAttr(attr, UpdateMode.Write))
            SetChanged(attr);
    }
}
