namespace KXFrameWork.SPojo;

/// <summary>A record of an archive.</summary>
internal abstract class SavedEntry(string family, int id)
{
    public string Family => family;
    public int Id => id;
    public string SaveName => SaveNameUtils.GetSaveName(family, id);

    /// <summary>What it says. There are thousands of entries, so each is its own record.</summary>
    public abstract IPojoSaved Record { get; }

    /// <summary>The object that has the record's values, or gets them soon.</summary>
    public Saveable? Pojo { get; set; }

    /// <summary>The record can't become an object.</summary>
    public bool Refused { get; set; }

    /// <summary>Another record, for the <see cref="SavedFamily"/> to find.</summary>
    public SavedEntry? Next { get; set; }
}
