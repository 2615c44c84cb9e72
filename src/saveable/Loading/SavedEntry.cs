namespace KXFrameWork.SPojo;

/// <summary>A record of an archive.</summary>
internal sealed class SavedEntry(string family, int id, IPojoSaved record)
{
    public string Family => family;
    public int Id => id;
    public IPojoSaved Record => record;
    public string SaveName => SaveNameUtils.GetSaveName(family, id);

    /// <summary>The object that has the record's values, or gets them soon.</summary>
    public Saveable? Pojo { get; set; }

    /// <summary>The record can't become an object.</summary>
    public bool Refused { get; set; }
}
