namespace KXFrameWork.Common;

/// <summary>As <see cref="Solo{T, TC}"/>, for an implementation that is a <see cref="KXSingleton{T}"/>.</summary>
public static class SoloS<T, TC> where T : class where TC : KXSingleton<TC>, T, new()
{
    public static void Bind() => Solo<T>.BindSingleton<TC>();
}
