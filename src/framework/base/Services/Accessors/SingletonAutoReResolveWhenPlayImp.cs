namespace KXFrameWork.Common;

internal sealed class SingletonAutoReResolveWhenPlayImp<T> : IHasInstance<T> where T : class
{
    public SingletonAutoReResolveWhenPlayImp(Action<T?>? tireDownWhenExitEdit)
    {
        I = Container.Resolve<T>();
        ApplicationEventHub.OnPlayModeBooted += () => I = Container.Resolve<T>();
        ApplicationEventHub.OnExitEditMode += () =>
        {
            tireDownWhenExitEdit?.Invoke(I);
            I = null;
        };
    }

    public T? I { get; private set; }
}
