using Wheelhouse.Frame;

if (args is ["--make-sounds", var folder]) return SoundMaker.Run(folder);
Console.WriteLine("Wheelhouse");
return 0;
