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
