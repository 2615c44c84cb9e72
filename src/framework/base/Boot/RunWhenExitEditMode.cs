namespace KXFrameWork.Common;

public sealed class RunWhenExitEditMode
{
    private RunWhenExitEditMode() { }

    public static RunWhenExitEditMode Create(Action action)
    {
        ApplicationEventHub.OnExitEditMode += action;
        return new();
    }
}
