namespace ZiruZudidu;

public sealed class BindingObjectGroup : BoundGroup<BindingObjectPair>
{
    /// <summary>For authors: a line without key or without object.</summary>
    public bool bHasNull;

    public void JudgeDuplicateAndNull()
    {
        bHasDuplicate = BoundNames.HasTwice(Bindings, new BindingInstCompareByKey());
        bHasNull = Bindings.Exists(one => string.IsNullOrEmpty(one.Key) || one.Obj.IsGone());
    }
}
