Console.WriteLine("Wheelhouse");
