{
	"items":{
		{
			"type":"ZMatchThree.Seasons.LevelMap", "ID":"TestLevels", "worldName":"Pearl Isles", "levelButton":"MapButton",
			"levelLine":"MapPath",
			"locations":{"PalmIsland", "CandyIsland", "FarIsland"},
			"fieldColor":"84.80.207.255"
		}
	}
}
