/*
 * Returns validity and message together, because async methods can't have out parameters.
 */
namespace KXFrameWork.Rpc;

/// <inheritdoc cref="IKnowAuthStatus"/>
public interface IKnowAuthStatusAsync
{
    Task<(bool Valid, string? Msg)> HasValidAuthAsync();
}
