// There is one event bus in a process, one default font, and one player.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
