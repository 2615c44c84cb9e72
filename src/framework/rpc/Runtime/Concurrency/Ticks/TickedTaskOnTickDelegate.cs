namespace KXFrameWork.Common;

/// <inheritdoc cref="ITickedTask.OnTick"/>
public delegate bool TickedTaskOnTickDelegate(ref long nextLoopTS);
