{
	"scripts":{
		{
			"type":"LevelScriptOrdered",
			"order":"1",
			"world":"TestLevels",
			"id":"1",
			"name":"TovasTest",
			"stars":{ "type":"LevelStars", "1":"1000", "2":"5000", "3":"10000" },
			"colorSettings":{ "type":"ZMatchThree.Core.FixedSizeColorSettings", "count":"5" }
		}
	}
}
