// What starting any program costs.
return 0;
