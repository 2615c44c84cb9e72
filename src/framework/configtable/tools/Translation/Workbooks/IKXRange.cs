namespace KXFrameWork.Interface.IOC;

public interface IKXRange
{
    /// <summary>A text, a number, a truth or nothing.</summary>
    object? Value { get; set; }
}
