/*
 * Turns a range of bytes back into a text, in the form that Word tells.
 */
namespace MLib;

public interface ISimpleStrDeSer : IStrForm
{
    /// <inheritdoc cref="ISimpleStrSer.GetBytes"/>
    string GetString(byte[] bytes, int index, int count, object? state);
}
