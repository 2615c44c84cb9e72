namespace KXFrameWork.Common;

public static class StaticWrapper
{
    public static void Do(Action action) => action();
    public static T Do<T>(Func<T> func) => func();
}
