namespace KXFrameWork.SPojo;

/// <summary>Tells what an update from the other side changed. What the application writes itself, nobody is told.</summary>
public abstract partial class Saveable
{
    private ChangeReceivers? wholeReceivers;
    private Dictionary<string, ChangeReceivers>? attrReceivers;

    public bool AnyChangedReceiver => wholeReceivers is { Any: true };
    public bool AnyPropChangedReceiver => attrReceivers is not null && attrReceivers.Values.Any(static one => one.Any);

    public void RegisterChangedEvent(SavebleChangedDelegate receiver) => (wholeReceivers ??= new()).Add(receiver);
    public void RegisterChangedEvent(SavebleChangedDelegateB receiver) => (wholeReceivers ??= new()).Add(receiver);
    public void RegisterChangedEvent(SavebleChangedDelegateC receiver) => (wholeReceivers ??= new()).Add(receiver);
    public void RegisterChangedEvent(string attr, SaveblePropertyChangedDelegate receiver) => ReceiversOf(attr).Add(receiver);
    public void RegisterChangedEvent(string attr, SaveblePropertyChangedDelegateB receiver) => ReceiversOf(attr).Add(receiver);

    public void UnRegisterChangedEvent(SavebleChangedDelegate receiver) => wholeReceivers?.Remove(receiver);
    public void UnRegisterChangedEvent(SavebleChangedDelegateB receiver) => wholeReceivers?.Remove(receiver);
    public void UnRegisterChangedEvent(SavebleChangedDelegateC receiver) => wholeReceivers?.Remove(receiver);
    public void UnRegisterChangedEvent(string attr, SaveblePropertyChangedDelegate receiver) => ReceiversOf(attr).Remove(receiver);
    public void UnRegisterChangedEvent(string attr, SaveblePropertyChangedDelegateB receiver) => ReceiversOf(attr).Remove(receiver);

    public void UnRegisterAllChangedEvents()
    {
        wholeReceivers = null;
        attrReceivers = null;
    }

    /// <param name="attr">Empty for the object as a whole.</param>
    internal bool NeedInvoke(string attr) => attr.Length == 0
        ? AnyChangedReceiver
        : (wholeReceivers?.AnyOf<SavebleChangedDelegateC>() ?? false) || (attrReceivers?.GetValueOrDefault(attr)?.Any ?? false);

    /// <inheritdoc cref="NeedInvoke"/>
    internal void InvokeChanged(string attr, object? value)
    {
        if (attr.Length > 0)
            attrReceivers?.GetValueOrDefault(attr)?.Tell(this, attr, value, TellOfAttr);
        wholeReceivers?.Tell(this, attr, value, attr.Length > 0 ? TellOfAnyAttr : TellOfWhole);
    }

    private static bool TellOfWhole(Delegate receiver, Saveable pojo, string attr, object? value)
    {
        (receiver as SavebleChangedDelegate)?.Invoke(pojo);
        return (receiver as SavebleChangedDelegateB)?.Invoke(pojo) ?? true;
    }

    private static bool TellOfAnyAttr(Delegate receiver, Saveable pojo, string attr, object? value) =>
        (receiver as SavebleChangedDelegateC)?.Invoke(pojo, attr, value) ?? true;

    private static bool TellOfAttr(Delegate receiver, Saveable pojo, string attr, object? value)
    {
        (receiver as SaveblePropertyChangedDelegate)?.Invoke(pojo, attr, value);
        return (receiver as SaveblePropertyChangedDelegateB)?.Invoke(pojo, attr, value) ?? true;
    }

    private ChangeReceivers ReceiversOf(string attr) => (attrReceivers ??= []).GetOrAdd(attr);
}

/// <summary>Hears that something about an object changed.</summary>
public delegate void SavebleChangedDelegate(Saveable pojo);

/// <summary>As <see cref="SavebleChangedDelegate"/>, until it returns false.</summary>
public delegate bool SavebleChangedDelegateB(Saveable pojo);

/// <summary>Hears of each attribute of an object that changed, until it returns false.</summary>
public delegate bool SavebleChangedDelegateC(Saveable pojo, string attr, object? value);

/// <summary>Hears that an attribute changed; null is no value any more.</summary>
public delegate void SaveblePropertyChangedDelegate(Saveable pojo, string attr, object? value);

/// <summary>As <see cref="SaveblePropertyChangedDelegate"/>, until it returns false.</summary>
public delegate bool SaveblePropertyChangedDelegateB(Saveable pojo, string attr, object? value);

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
