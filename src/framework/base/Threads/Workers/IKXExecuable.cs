namespace MLib;

/// <summary>As <see cref="IKXCallable"/>, with a result.</summary>
public interface IKXExecuable<out TResult>
{
    TResult Exec();
}
