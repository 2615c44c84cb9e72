using System.Collections;

namespace KXFrameWork.SPojo;

/// <summary>A list as the object sees it that the list belongs to.</summary>
public interface ISList : IList
{
    /// <summary>Whether the list belongs to no object yet.</summary>
    bool IsFree();

    bool IsBindedOnMe(Saveable s);

    /// <summary>False for a list that belongs to nobody; throws when it belongs to somebody else.</summary>
    bool IsBindedOnMeOrFree(Saveable s);

    /// <summary>Gives the list to an object, for good. Of several calls for the same one the last counts.</summary>
    /// <param name="a">Runs after each change.</param>
    void Bind(Saveable s, Action a);

    /// <summary>Throws unless the list belongs to the object.</summary>
    void BindedOnMeOrThrow(Saveable s, string attr);

    /// <summary>Gives a free list to an object, for good; from then on the object learns of changes.</summary>
    internal void Bind(Saveable s, in Attr attr);

    /// <summary>Takes over the items of a list of the same type. False when it had the same ones.</summary>
    /// <param name="skipOnChanged">It is no change that the object has to tell of.</param>
    internal bool ClearAndClone(ISList source, bool skipOnChanged);

    /// <summary>A plain list of the items as they are now.</summary>
    internal IList Copy();

    /// <summary>The items are those of such a copy.</summary>
    internal bool SameAs(object? copy);
}
