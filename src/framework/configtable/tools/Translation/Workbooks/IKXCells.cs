namespace KXFrameWork.Interface.IOC;

public interface IKXCells
{
    /// <summary>Both from 1.</summary>
    IKXRange this[int row, int column] { get; }
}
