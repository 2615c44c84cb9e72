namespace KXFrameWork.SPojo;

/// <summary>Holds those who want to hear of changes, in the order in which they came. Each is in it once.</summary>
internal sealed class ChangeReceivers
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("SPojo");

    // Replaced and never changed, so that receivers may come and go while all are told.
    private Delegate[] receivers = [];

    public bool Any => receivers.Length > 0;
    public bool AnyOf<T>() where T : Delegate => Array.Exists(receivers, static one => one is T);

    public void Add(Delegate receiver)
    {
        if (!receivers.Contains(receiver))
            receivers = [.. receivers, receiver];
    }

    public void Remove(Delegate receiver) => receivers = [.. receivers.Where(one => !one.Equals(receiver))];

    /// <param name="tell">Returns false when the receiver wants no more.</param>
    public void Tell(Saveable pojo, string attr, object? value, Func<Delegate, Saveable, string, object?, bool> tell)
    {
        foreach (var one in receivers)
            try
            {
                if (!tell(one, pojo, attr, value))
                    Remove(one);
            }
            catch (Exception e)
            {
                var type = pojo.GetType().GetSourceName();
                if (attr.Length == 0)
                    logger.FatalByInterval(60, "上层程序编写错误：Saveable[{0}].OnChanged回调异常 {1}", type, e);
                else
                    logger.FatalByInterval(60, "上层程序编写错误：Saveable[{0}].OnPropChanged({1})回调异常 {2}", type, attr, e);
            }
    }
}
