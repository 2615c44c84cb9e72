using System.Collections;

namespace KXFrameWork.SPojo;

/// <summary>Writes an object and all that it refers to: a record for each object, by its save name.</summary>
/// <param name="newRecord">Makes a record, which takes texts by attribute name.</param>
internal sealed class SavePass(IDictionary saved, Func<IDictionary> newRecord, bool includePrivate)
{
    public void Write(Saveable root)
    {
        root.PrepareIDRecussiveBeforeDump();
        foreach (var pojo in root.Family(ignoreNoPersistent: true, includePrivate))
        {
            var record = newRecord();
            saved[pojo.SaveNameG!] = record;
            foreach (var (attr, value) in pojo.Attributes)
                if ((includePrivate || attr.Type is not { Private: true }) && SavedText.OfAny(attr, value) is { } text)
                    record[attr.Name] = text;
        }
    }
}
