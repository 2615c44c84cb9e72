namespace KXFrameWork.Rpc;

public static partial class MethodPacker
{
    /// <summary>Calls without a result.</summary>
    public static class Void
    {
        public static KXPooledMemStream CreateStream(
            string method, ReadOnlySpan<object?> injectedProps, CallInfoReadableConfig? cirConfig, string? tolvar) =>
            Write(typeof(void), method, [], [], injectedProps, cirConfig, tolvar);

        public static KXPooledMemStream CreateStream<T0>(
            string method, T0 arg0, ReadOnlySpan<object?> injectedProps, CallInfoReadableConfig? cirConfig, string? tolvar) =>
            Write(typeof(void), method, [typeof(T0)], [arg0], injectedProps, cirConfig, tolvar);

        public static KXPooledMemStream CreateStream<T0, T1>(
            string method, T0 arg0, T1 arg1, ReadOnlySpan<object?> injectedProps, CallInfoReadableConfig? cirConfig, string? tolvar) =>
            Write(typeof(void), method, [typeof(T0), typeof(T1)], [arg0, arg1], injectedProps, cirConfig, tolvar);

        public static KXPooledMemStream CreateStream<T0, T1, T2>(
            string method, T0 arg0, T1 arg1, T2 arg2, ReadOnlySpan<object?> injectedProps, CallInfoReadableConfig? cirConfig, string? tolvar) =>
            Write(typeof(void), method, [typeof(T0), typeof(T1), typeof(T2)], [arg0, arg1, arg2], injectedProps, cirConfig, tolvar);

        public static KXPooledMemStream CreateStream<T0, T1, T2, T3>(
            string method, T0 arg0, T1 arg1, T2 arg2, T3 arg3, ReadOnlySpan<object?> injectedProps, CallInfoReadableConfig? cirConfig, string? tolvar) =>
            Write(typeof(void), method, [typeof(T0), typeof(T1), typeof(T2), typeof(T3)], [arg0, arg1, arg2, arg3], injectedProps, cirConfig, tolvar);

        public static KXPooledMemStream CreateStream<T0, T1, T2, T3, T4>(
            string method, T0 arg0, T1 arg1, T2 arg2, T3 arg3, T4 arg4, ReadOnlySpan<object?> injectedProps, CallInfoReadableConfig? cirConfig, string? tolvar) =>
            Write(typeof(void), method, [typeof(T0), typeof(T1), typeof(T2), typeof(T3), typeof(T4)], [arg0, arg1, arg2, arg3, arg4], injectedProps, cirConfig, tolvar);

        public static byte[] Serialize(
            string method, ReadOnlySpan<object?> injectedProps, CallInfoReadableConfig? cirConfig, string? tolvar) =>
            CreateStream(method, injectedProps, cirConfig, tolvar).ToArrayAndDispose();

        public static byte[] Serialize<T0>(
            string method, T0 arg0, ReadOnlySpan<object?> injectedProps, CallInfoReadableConfig? cirConfig, string? tolvar) =>
            CreateStream(method, arg0, injectedProps, cirConfig, tolvar).ToArrayAndDispose();

        public static byte[] Serialize<T0, T1>(
            string method, T0 arg0, T1 arg1, ReadOnlySpan<object?> injectedProps, CallInfoReadableConfig? cirConfig, string? tolvar) =>
            CreateStream(method, arg0, arg1, injectedProps, cirConfig, tolvar).ToArrayAndDispose();

        public static byte[] Serialize<T0, T1, T2>(
            string method, T0 arg0, T1 arg1, T2 arg2, ReadOnlySpan<object?> injectedProps, CallInfoReadableConfig? cirConfig, string? tolvar) =>
            CreateStream(method, arg0, arg1, arg2, injectedProps, cirConfig, tolvar).ToArrayAndDispose();

        public static byte[] Serialize<T0, T1, T2, T3>(
            string method, T0 arg0, T1 arg1, T2 arg2, T3 arg3, ReadOnlySpan<object?> injectedProps, CallInfoReadableConfig? cirConfig, string? tolvar) =>
            CreateStream(method, arg0, arg1, arg2, arg3, injectedProps, cirConfig, tolvar).ToArrayAndDispose();

        public static byte[] Serialize<T0, T1, T2, T3, T4>(
            string method, T0 arg0, T1 arg1, T2 arg2, T3 arg3, T4 arg4, ReadOnlySpan<object?> injectedProps, CallInfoReadableConfig? cirConfig, string? tolvar) =>
            CreateStream(method, arg0, arg1, arg2, arg3, arg4, injectedProps, cirConfig, tolvar).ToArrayAndDispose();
    }
}
