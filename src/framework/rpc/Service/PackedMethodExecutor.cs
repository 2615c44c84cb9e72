using KXFrameWork.Rpc.Impl;

namespace KXFrameWork.Rpc;

/// <summary>Runs packed calls on an object of the caller's, as rooms and their clients do with their messages.</summary>
public static class PackedMethodExecutor
{
    public static RpcService I { get; } = new(null);

    /// <inheritdoc cref="ICanOnCall.Invoke"/>
    public static CallAnswer Invoke(
        ReadOnlyMemory<byte> input, object? target, ReadOnlyMemory<object?> extraMembers = default,
        ReadOnlyMemory<object?> extraArgs = default, ReadOnlyMemory<Type> extraArgTypes = default, TolvarContext? oc = null) =>
        I.Invoke(input, null, target, extraMembers, extraArgs, extraArgTypes, oc);

    /// <inheritdoc cref="ICanOnCall.InvokeAsync"/>
    public static ValueTask<CallAnswer> InvokeAsync(
        ReadOnlyMemory<byte> input, object? target, ReadOnlyMemory<object?> extraMembers = default,
        ReadOnlyMemory<object?> extraArgs = default, ReadOnlyMemory<Type> extraArgTypes = default, TolvarContext? oc = null) =>
        I.InvokeAsync(input, null, target, extraMembers, extraArgs, extraArgTypes, oc);

    /// <inheritdoc cref="ICanOnCall.Invoke"/>
    public static CallAnswer Invoke(
        CallInfoReadable cir, object? target, ReadOnlyMemory<object?> extraMembers = default,
        ReadOnlyMemory<object?> extraArgs = default, ReadOnlyMemory<Type> extraArgTypes = default, TolvarContext? oc = null) =>
        I.Invoke(default, cir, target, extraMembers, extraArgs, extraArgTypes, oc);

    /// <inheritdoc cref="ICanOnCall.InvokeAsync"/>
    public static ValueTask<CallAnswer> InvokeAsync(
        CallInfoReadable cir, object? target, ReadOnlyMemory<object?> extraMembers = default,
        ReadOnlyMemory<object?> extraArgs = default, ReadOnlyMemory<Type> extraArgTypes = default, TolvarContext? oc = null) =>
        I.InvokeAsync(default, cir, target, extraMembers, extraArgs, extraArgTypes, oc);
}
