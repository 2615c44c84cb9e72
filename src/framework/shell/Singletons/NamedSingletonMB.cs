namespace KXFrameWork.Common;

/// <summary>Handed out as the component itself.</summary>
public abstract class NamedSingletonMB<TComponent, TName> : NamedSingletonMBEx<TComponent, TComponent, TName>
    where TComponent : NamedSingletonMB<TComponent, TName>, new()
    where TName : IKXHasName, new();
