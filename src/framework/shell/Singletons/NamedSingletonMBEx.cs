namespace KXFrameWork.Common;

/// <summary>A component of which there is one, on an object whose name <typeparamref name="TName"/> tells. It outlives the scenes.</summary>
public abstract class NamedSingletonMBEx<TComponent, TResult, TName> : Engine.Component
    where TComponent : NamedSingletonMBEx<TComponent, TResult, TName>, TResult, new()
    where TResult : class
    where TName : IKXHasName, new()
{
    private static TComponent? instance;

    protected NamedSingletonMBEx()
    {
        if (!instance.IsGone())
            throw new Exception($"程序编写错误，NamedSingletonMBEx<{typeof(TComponent)}>只可以通过.Instance来引用。");
    }

    public static TResult Instance => instance.Alive() ?? (instance = KXUtilsEx.CreateAlwayMB<TComponent>(new TName().Name));
}
