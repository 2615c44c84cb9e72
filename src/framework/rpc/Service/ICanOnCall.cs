namespace KXFrameWork.Rpc;

/// <summary>
/// Runs packed calls, or readable ones if they are given instead. Whatever goes wrong with a call is an answer, too. The
/// input has been read when a method returns; the answer may come later.
/// </summary>
public interface ICanOnCall
{
    /// <param name="extraMembers">For the service, beside what the call brings.</param>
    /// <param name="oc">Where the method is looked for; null for all contexts, or the one that the call names.</param>
    ValueTask<PackedAnswer> OnCallAsync(
        ReadOnlyMemory<byte> input, CallInfoReadable? cir = null, ReadOnlyMemory<object?> extraMembers = default, TolvarContext? oc = null);

    /// <inheritdoc cref="OnCallAsync"/>
    ValueTask<CallAnswer> OnCallBAsync(
        ReadOnlyMemory<byte> input, CallInfoReadable? cir = null, ReadOnlyMemory<object?> extraMembers = default, TolvarContext? oc = null);

    /// <param name="target">The object that the method runs on; null for a new one.</param>
    /// <param name="extraArgs">Follow the arguments of the call.</param>
    /// <param name="extraArgTypes">As the method declares them; without these, as they are.</param>
    /// <inheritdoc cref="OnCallAsync"/>
    ValueTask<CallAnswer> InvokeAsync(
        ReadOnlyMemory<byte> input, CallInfoReadable? cir, object? target, ReadOnlyMemory<object?> extraMembers = default,
        ReadOnlyMemory<object?> extraArgs = default, ReadOnlyMemory<Type> extraArgTypes = default, TolvarContext? oc = null);

    /// <summary>Blocks until the answer is there, so never on a thread that the method needs.</summary>
    /// <inheritdoc cref="InvokeAsync"/>
    CallAnswer Invoke(
        ReadOnlyMemory<byte> input, CallInfoReadable? cir, object? target, ReadOnlyMemory<object?> extraMembers = default,
        ReadOnlyMemory<object?> extraArgs = default, ReadOnlyMemory<Type> extraArgTypes = default, TolvarContext? oc = null);
}
