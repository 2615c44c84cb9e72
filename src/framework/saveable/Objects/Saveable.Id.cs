namespace KXFrameWork.SPojo;

public abstract partial class Saveable
{
    private string? saveName;

    /// <summary>The id, if it has one yet.</summary>
    public int? IdIf => (int?)Attributes[IdAttr];

    /// <summary>By which saved texts know the object. Null for a temporary one.</summary>
    [SPojoIgnore]
    public string? SaveNameG => IsNoPersistent ? null : saveName ??= SaveNameUtils.GetSaveName(Domain.TheTypeContext, GetType(), Id());

    private Attr IdAttr => new(ATTR_NAME_ID_STR, Types[0]);

    /// <summary>The number of the object in its family. Whoever asks first makes it get one.</summary>
    public int Id()
    {
        if (HasNoId())
            return 0;
        if (IdIf is { } known)
            return known;
        var id = Domain.IDStore.SafetGetNextID(GetType());
        SetId(id);
        return id;
    }

    /// <summary>Numbers this object alone, not those that it leads to.</summary>
    /// <param name="clearThenRegen">A number that it has is given up.</param>
    public void GenIdForMeOnly(bool clearThenRegen)
    {
        if (clearThenRegen)
            RenewId();
        else
            Id();
    }

    /// <summary>Gives the object a number of its own choice.</summary>
    public void TestSetId(int id) => SetId(id);

    /// <summary>Whatever was made of the id has to be made anew.</summary>
    protected void OnIdChanged() => saveName = null;

    private void SetId(int id)
    {
        if (HasNoId())
            return;
        SaveMemberToData(IdAttr, id.ToBoxG(), UpdateMode.Write);
        SetChanged(IdAttr);
        Domain.IDStore.ResetMaxID(GetType(), id);
        OnIdChanged();
    }

    /// <summary>The id that comes with saved data: it is no change, and the object can be found by it from now on.</summary>
    internal void LoadId(int id)
    {
        Attributes[IdAttr] = id.ToBoxG();
        OnIdChanged();
        Domain.PojoStore?.AddIf(this);
    }

    /// <summary>The only root has the id that the owner of the data gives it.</summary>
    internal void BeRoot()
    {
        Domain.PojoStore?.Remove(this);
        LoadId(1);
        SetChanged(IdAttr);
    }

    internal void RenewId()
    {
        Attributes[IdAttr] = null;
        Id();
    }

    /// <summary>Makes the object a temporary one, for good.</summary>
    public void NoPersistent()
    {
        if (!IsNoPersistent)
            Types.Lives.IgnoreSubmitCalledOne();
        IsNoPersistent = true;
        OnIdChanged();
        Attributes.ClearChanged();
    }

    private bool HasNoId()
    {
        if (IsNoPersistent)
            KXUtils.LogError("程序编写错误，临时SaveablePojo不可以使用__id。{0}", GetType());
        return IsNoPersistent;
    }
}
